using Velmor.Rules.Entities;
using Velmor.Rules.Fight;
using Velmor.Rules.Village;
using Velmor.Rules.World;

namespace Velmor.Server.Domain;

public static class Profile
{
    /// <summary>The face that a player has chosen; 0 for none.</summary>
    public static int AvatarOf(PlayerState player) => player.Guards.GetValueOrDefault(Formations.AvatarPlace)?.Item ?? 0;

    public static void Rename(Turn turn, string name)
    {
        if (!PlayerNames.Fits(name) || !PlayerNames.IsFreeFor(turn.Player.Id, name))
            throw new Refusal($"a name has {PlayerNames.Shortest} to {PlayerNames.Longest} characters, and is one's own");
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
            name = DeckRules.Names[^1];
        if (!DeckRules.Names.Contains(name) || !deck.Units.Keys.All(turn.Content.Units.ContainsKey)
            || (deck.Spell != 0 && !turn.Content.Items.ContainsKey(deck.Spell)))
            throw new Refusal("this is no deck");
        turn.Player.Decks[name] = deck;
    }
}
