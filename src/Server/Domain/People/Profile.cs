using Velmor.Rules.Entities;

namespace Velmor.Server.Domain;

public static class Profile
{
    /// <summary>A player always has these five; the last one guards the village.</summary>
    public static readonly string[] DeckNames = ["Deck_0", "Deck_1", "Deck_2", "Deck_3", "Defense"];

    public static void Rename(Turn turn, string name)
    {
        if (name.Length is < 3 or > 19 || name.Any(char.IsControl))
            throw new Refusal("a name has 3 to 19 characters");
        turn.Player.Name = name;
    }

    /// <summary>Tells a secret recipe for its price in shards; all others have to be researched. One that is known costs nothing again.</summary>
    public static void LearnRecipe(Turn turn, int id)
    {
        if (turn.Content.Recipes.GetValueOrDefault(id) is not { shards: > 0 } secret)
            throw new Refusal($"recipe {id} is not told for shards");
        if (turn.Player.Recipes.Contains(id))
            return;
        turn.Take(EntityIds.DonutShards, secret.shards);
        turn.Player.Recipes.Add(id);
    }

    public static void SaveDeck(Turn turn, string name, Deck deck)
    {
        // The client numbers the last one, too, when it saves it.
        if (name == "Deck_4")
            name = DeckNames[^1];
        if (!DeckNames.Contains(name) || !deck.Units.Keys.All(turn.Content.Units.ContainsKey)
            || (deck.Spell != 0 && !turn.Content.Items.ContainsKey(deck.Spell)))
            throw new Refusal("this is no deck");
        turn.Player.Decks[name] = deck;
    }
}
