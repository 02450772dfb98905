namespace Velmor.Rules.Underground;

/// <param name="Token">Held by whoever has opened it.</param>
/// <param name="Stars">So many stars of its series open it.</param>
public sealed record UndergroundChest(int Token, int Stars, IReadOnlyList<(int Id, int Amount)> Contents);
