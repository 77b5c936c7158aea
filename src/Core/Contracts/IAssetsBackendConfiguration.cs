namespace Quillfen.Nelvora.Foundation;

/// <summary>Where pictures and bundles lie that don't ship with the game. Both end with a slash.</summary>
public interface IAssetsBackendConfiguration
{
    string LegacyStaticUrl { get; }
    string StaticContentUrl { get; }
}
