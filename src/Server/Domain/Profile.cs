using Velmor.Rules.Entities;

namespace Velmor.Server.Domain;

public static class Profile
{
    private const int MostDecks = 16;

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
        if (name.Length is 0 or > 32 || deck.Units.Keys.Any(unit => EntityKinds.Of(unit) != ItemTypeE.UNIT)
            || (!turn.Player.Decks.ContainsKey(name) && turn.Player.Decks.Count >= MostDecks))
            throw new Refusal("this is no deck");
        turn.Player.Decks[name] = deck;
    }
}
