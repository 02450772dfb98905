using System.Globalization;
using SkiaSharp;
using Velmor.Engine;
using Velmor.Engine.Models;
using Velmor.Engine.Rendering;
using Velmor.Engine.Scenes;
using Velmor.Engine.Storage;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Entities;

namespace Velmor.Art;

/// <summary>
/// The pictures of everything that has an entity id, made from the models when they are first wanted.
/// An icon's key is such an id, or the name of a <see cref="Symbol"/>.
/// </summary>
public static class Pictures
{
    private const int BuildingLevels = 10;

    private const string Figure = "Figure", Enemy = "Enemy";

    /// <summary>Eyes of eight corners are round in a crowd, not on half the screen.</summary>
    private const int LargeRoundness = 3;

    /// <summary>Seconds for which an island waits for the pictures that it shows first.</summary>
    private const double MostSeconds = 3;

    /// <summary>What each island shows at first sight: the counters, the player's face, the buttons, and who greets him.</summary>
    private static readonly string[] s_firstSight =
    [
        $"{AvatarIds.First}", $"{EntityIds.Gold}", $"{EntityIds.Rubies}", $"{EntityIds.Experience}", "201", "202", "203", "gear",
        $"{Character.Lucy}", $"{Symbol.Swords}", $"{Symbol.Slate}", $"{Symbol.Book}", $"{Symbol.Chest}",
    ];

    public static void ShowIn(App app)
    {
        // Changes with every change of the code that models are made by.
        string version = $"{typeof(Pictures).Module.ModuleVersionId:N}{typeof(MeshBuilder).Module.ModuleVersionId:N}"[..40];
        app.Pictures = new ModelPictures(app.Renderer, FindModel, DataFolder.Path is { } folder ? Path.Combine(folder, "pictures") : null, version);
        Icon.Find = key => Find(app.Pictures, key);
        ItemImageHelper.Pictures = new LevelPictures(app.Pictures);
    }

    /// <summary>Begins to make all pictures beside the game: a window that opens later has its own at once.</summary>
    public static void PrepareAll(App app)
    {
        foreach (string key in s_firstSight)
            Icon.Find!(key);
        // Those who speak most come next: on an island full of bubbles, a text would wait long for its speaker.
        foreach (var speaker in (Character[])[Character.Lucy, Character.GeneralGreen])
            app.Pictures!.Find(KeyOf(speaker, isFigure: true), ModelPictures.Large);
        app.Pictures!.Expect(
        [
            .. s_firstSight,
            .. Enum.GetNames<Symbol>(),
            .. Enum.GetNames<Character>(),
            .. ModelCatalogue.Ids.OrderBy(id => EntityKinds.Of(id) == ItemTypeE.BUILDING).Select(id => KeyOf(id, 1)),
        ]);
    }

    /// <summary>
    /// Waits until an island can show its counters and buttons whole. Only the first start makes them all anew, and a slow
    /// machine shows the island without them rather than not at all.
    /// </summary>
    public static async Task FirstSight()
    {
        for (double end = Time.RealNow + MostSeconds; Time.RealNow < end && Icon.Find is { } find && s_firstSight.Any(key => find(key) is null);)
            await Time.RealDelay(0);
    }

    /// <summary>Key of a speaker's face, or of the whole figure from the waist up; a <see cref="TalkingPicture"/> brings it to life.</summary>
    public static string KeyOf(Character character, bool isFigure = false) => isFigure ? $"{character}-{Figure}" : $"{character}";

    public static string KeyOf(Symbol symbol, bool isFigure = false) => isFigure ? $"{symbol}-{Figure}" : $"{symbol}";

    /// <summary>Key of a thing's picture that is fine enough for half the screen.</summary>
    public static string KeyOfLarge(int id) => $"{id}-{Figure}";

    /// <summary>Key of a troop in the enemy's colours.</summary>
    /// <param name="isLarge">Fine enough for half the screen.</param>
    public static string KeyOfEnemy(int unit, bool isLarge = false) => isLarge ? $"{unit}-{Enemy}-{Figure}" : $"{unit}-{Enemy}";

    /// <summary>Whose picture stands for an entity: a recipe shows its product, a tech what it teaches, a skill the building it helps.</summary>
    public static int SubjectOf(int id) => EntityKinds.Of(id) switch
    {
        ItemTypeE.RECIPE => RecepiesDataHelper.GetIDProductByRecipeID(id) is var product and not 0 ? product : id,
        ItemTypeE.TECH when ModelCatalogue.Has(id - EntityIds.UnitToTech) => id - EntityIds.UnitToTech,
        ItemTypeE.TECH => TechDataHelper.GetTechByID(id)?.level_output.FirstOrDefault()?.recipes?.FirstOrDefault() is { } recipe
            ? SubjectOf(recipe.id)
            : EntityIds.SkillPoints,
        ItemTypeE.SKILL => Vars.MetaSkillD.TryGetValue(id, out var skill) && skill.building_id != 0 ? skill.building_id : EntityIds.SkillPoints,
        _ => id,
    };

    private static SKImage? Find(ModelPictures pictures, string key) =>
        pictures.Find(int.TryParse(key, CultureInfo.InvariantCulture, out int id) ? KeyOf(id, 1) : key,
            key.Contains(Figure, StringComparison.Ordinal) ? ModelPictures.Large : ModelPictures.Small);

    private static string KeyOf(int id, int level)
    {
        int subject = SubjectOf(id);
        return EntityKinds.Of(subject) == ItemTypeE.BUILDING ? $"{subject}-{level}" : $"{subject}";
    }

    private static Prefab? FindModel(string key)
    {
        string[] parts = key.Split('-');
        int roundness = parts.Contains(Figure) ? LargeRoundness : 1;
        if (!int.TryParse(parts[0], CultureInfo.InvariantCulture, out int id))
        {
            if (Enum.TryParse<Character>(parts[0], out var character))
                return ModelOf(character, parts[^1], parts.Contains(Figure));
            return Enum.TryParse<Symbol>(parts[0], ignoreCase: true, out var symbol) ? symbol.Model() : null;
        }
        if (parts.Contains(Enemy))
            return ModelCatalogue.GetPortrait(id, Look.Enemy, roundness);
        int level = parts.Length > 1 && parts[1] != Figure ? int.Parse(parts[1], CultureInfo.InvariantCulture) : 1;
        if (ModelCatalogue.Has(id))
            return ModelCatalogue.GetPortrait(id, Look.Default with { Level = level }, roundness);
        return EntityKinds.Of(id) == ItemTypeE.TOKEN ? Prefab.From(Treasures.Token) : null;
    }

    private static Prefab ModelOf(Character character, string face, bool isFigure) => Prefab.From(m =>
    {
        _ = Enum.TryParse<Expression>(face, out var expression);
        if (!isFigure)
        {
            m.SpeakerHead(character, expression);
            return;
        }
        m.Roundness = LargeRoundness;
        m.SpeakerFigure(character, expression);
    });

    private sealed class LevelPictures(ModelPictures pictures) : IItemPictures
    {
        public int LevelsOf(int id) => EntityKinds.Of(id) == ItemTypeE.BUILDING ? BuildingLevels : 1;

        public SKImage? Get(int id, int levelIndex) => pictures.Find(KeyOf(id, levelIndex + 1));
    }
}
