/*
 * Checks that the game's definitions and texts arrive whole, using a recording server that answers
 * from the content folder.
 */
using Velmor.Engine;
using Velmor.Game.Tests.Net;
using Velmor.Model;
using Velmor.Players;
using Velmor.Rules;
using Velmor.Startup;

namespace Velmor.Game.Tests.Model;

public sealed class DefinitionsTests : PlayerFixture
{
    [Fact]
    public void The_whole_game_arrives_and_an_attempt_that_failed_can_be_repeated()
    {
        var content = ContentFolder.Game;
        // The answer below reads this variable at each request, so filling it later turns the
        // failing download into a good one.
        string slots = "";
        Server.Answer = sent => RecordingServer.Text(
            sent.Address.EndsWith("meta/all") ? GameJson.Write(content.Grouped())
            : sent.Address.EndsWith("items") ? GameJson.Write(content.Items.Values)
            : slots);
        Assert.NotNull(Run(LoginFlow.CollectMetaData));
        Assert.False(LoginFlow.finishedMeta);

        slots = GameJson.Write(content.Slots);
        Assert.Null(Run(LoginFlow.CollectMetaData));
        // The first attempt may have left half of its data behind. Equal keys show that the second
        // neither lacks nor doubles any.
        Assert.Equal(content.Buildings.Keys, Vars.MetaBuildingD.Keys);
        Assert.Equal(content.Units.Keys, Vars.MetaUnitsD.Keys);
        Assert.Equal(content.Spells.Keys, Vars.MetaSpellsD.Keys);
        Assert.Equal(content.Settings.LevelXp, Vars.MetaLevelXpD);

        // Takes a recipe that some building offers, so the search for its building below must find
        // one.
        var recipe = Vars.MetaRecipeD.Values.First(r => r.id == Vars.MetaBuildingD.Values.SelectMany(b => b.recipe).First(o => o.id > 2000 && o.id < 3000).id);
        Assert.Equal(recipe.product.id, RecepiesDataHelper.GetIDProductByRecipeID(recipe.id));
        Assert.NotEqual(0, RecepiesDataHelper.GetBuildingIDByProductID(recipe.product.id));

        var unit = UnitHelper.GetUnitsAll()[0];
        // The item numbered 1300 above a unit holds its level. At the highest level the unit has
        // its full lvl_maxhp, at level 0 its plain maxhp.
        Storage.AddUnknowItem(unit.id + 1300, unit.maxlevel);
        Assert.Equal((int)unit.lvl_maxhp, unit.Maxhp);
        Assert.Equal(unit.maxhp, UnitHelper.GetUnitByIdAndLevel(unit.id, 0)!.Maxhp);
    }

    [Fact]
    public void Texts_come_in_the_players_language_or_in_English()
    {
        // No language has this number, so reading the texts falls back to 1.
        StoredSettings.Set("lang", 77);
        Localization.ReadXml();
        Assert.Equal(1, Vars.language);
        Assert.NotEqual("txtPlayerLVL", Vars.read_lok("txtPlayerLVL"));
        // An unknown key comes back as it is, which is why the line above compares a text with its
        // own key.
        Assert.Equal("no such key", Vars.read_lok("no such key"));
    }
}
