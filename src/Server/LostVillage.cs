namespace Velmor.Server;

/// <summary>A village whose owner may have lost the key to it.</summary>
public sealed record LostVillage(int Player, string Name, int Level);
