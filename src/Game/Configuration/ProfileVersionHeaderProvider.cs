using Quillfen.Nelvora.Network;

namespace Quillfen.Nelvora.Configuration.Configuration.Runtime;

/// <summary>Tells the backend which configuration the game goes by.</summary>
public sealed class ProfileVersionHeaderProvider : IHttpHeaderProvider
{
    /// <summary>Empty until the player is known.</summary>
    public static string? CurrentProfileVersion { get; set; }

    public Dictionary<string, string?> GetHeadersForUri(Uri uri) => new() { ["X-Profile-Version"] = CurrentProfileVersion };
}
