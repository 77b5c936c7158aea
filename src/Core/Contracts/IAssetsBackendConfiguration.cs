namespace Quillfen.Nelvora.Foundation;

/// <summary>The addresses of downloadable pictures and bundles. Both end with a slash.</summary>
public interface IAssetsBackendConfiguration
{
    string LegacyStaticUrl { get; }
    string StaticContentUrl { get; }
}
