namespace Nelvora.Engine.Web;

public sealed record LineSettings
{
    public Dictionary<string, string> Headers { get; init; } = [];

    /// <summary>How often the other side is asked whether it is still there; zero for never.</summary>
    public TimeSpan PingEvery { get; init; }

    /// <summary>The connection ends after this time without an answer.</summary>
    public TimeSpan GiveUpAfter { get; init; } = TimeSpan.FromSeconds(25);
    public bool Compresses { get; init; }

    /// <summary>Requested from the other side, which may ignore it.</summary>
    public string? SubProtocol { get; init; }
}
