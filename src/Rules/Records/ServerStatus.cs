namespace Velmor.Rules.Records;

/// <summary>What a server says of itself before sign-in.</summary>
public sealed class GetServerStatusResponse
{
    public string server_version { get; set; } = "";
    public string app_version { get; set; } = "";
    public int user_count { get; set; }
    public int user_limit { get; set; }
    public Ver_urls ver_urls { get; set; } = new();
    public Dictionary<int, string> urls { get; set; } = [];
}

public sealed class Ver_urls
{
    public Versions[] versions { get; set; } = [];
}

/// <summary>Sends one build of the game to a server of its own.</summary>
public sealed class Versions
{
    public string ver { get; set; } = "";
    public string server { get; set; } = "";
    public string game_server { get; set; } = "";
    public int game_server_port { get; set; }
    public string photon_region { get; set; } = "";
    public string photon_room { get; set; } = "";
}
