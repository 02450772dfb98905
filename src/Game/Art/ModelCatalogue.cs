using System.Collections.Concurrent;
using Velmor.Engine.Models;
using Velmor.Rules.Entities;

namespace Velmor.Art;

/// <summary>
/// Finds the model of everything that has an entity id. The tables are in the other files of this class,
/// one for each kind of entity; a new model is one line there. Models are built when they are first wanted
/// and kept; any thread may ask.
/// </summary>
public static partial class ModelCatalogue
{
    private sealed record Recipe(Action<MeshBuilder, Look> Build, Skeleton? Skeleton = null)
    {
        /// <summary>How much larger than built it is shown beside others.</summary>
        public float Size { get; init; } = 1;

        /// <summary>The colour of what it shoots or throws.</summary>
        public Rgb Shot { get; init; } = 0xC98A4A;

        /// <summary>For pictures, where that is something else.</summary>
        public Action<MeshBuilder, Look>? Portrait { get; init; }
    }

    private static readonly Dictionary<int, Recipe> s_recipes = new[] { Buildings, Units, Items }
        .SelectMany(table => table).ToDictionary();

    private static readonly ConcurrentDictionary<(int Id, Look Look), Lazy<Prefab>> s_models = new();

    public static IEnumerable<int> Ids => s_recipes.Keys;

    public static Rgb ShotColour(int id) => Find(id).Shot;

    public static bool Has(int entityId) => s_recipes.ContainsKey(entityId);

    /// <summary>The entity's model; a crate for those that have none yet.</summary>
    public static Prefab Get(int entityId) => Get(entityId, Look.Default);

    public static Prefab Get(int entityId, Look look) => s_models.GetOrAdd((entityId, look), static key => new(() => Build(key.Id, key.Look))).Value;

    /// <summary>What a picture of the entity shows: nothing of what lies in the ground.</summary>
    /// <param name="roundness">More than 1 for one that fills half the screen.</param>
    public static Prefab GetPortrait(int entityId, Look look, int roundness = 1)
    {
        var recipe = Find(entityId);
        if (recipe is { Portrait: null, Skeleton: not null } && roundness == 1)
            return Get(entityId, look);
        return Prefab.From(m =>
        {
            m.Roundness = roundness;
            (recipe.Portrait ?? recipe.Build)(m, look);
            if (EntityKinds.Of(entityId) == ItemTypeE.BUILDING)
                m.Reshape(corner => corner.Position with { Y = MathF.Max(corner.Position.Y, -0.1f) });
        }, recipe.Portrait is null ? recipe.Skeleton : null);
    }

    /// <summary>The scale at which a troop stands among others: giants are larger, crumbs smaller.</summary>
    public static float SizeOf(int entityId) => Find(entityId).Size;

    private static Prefab Build(int id, Look look)
    {
        var recipe = Find(id);
        return Prefab.From(m => recipe.Build(m, look), recipe.Skeleton);
    }

    private static Recipe Find(int id) => s_recipes.GetValueOrDefault(id) ?? s_unknown;

    private static readonly Recipe s_unknown = new((m, _) => m.Crate(0, 0, 0, 1));
}
