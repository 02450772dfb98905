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

    public static void LearnRecipe(Turn turn, int id)
    {
        if (!turn.Content.Recipes.ContainsKey(id))
            throw new Refusal($"there is no recipe {id}");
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
