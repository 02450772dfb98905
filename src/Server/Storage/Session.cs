namespace Velmor.Server.Storage;

/// <param name="Issued">In milliseconds.</param>
public sealed record Session(int Player, long Issued);
