namespace Quillfen.Nelvora.Foundation;

/// <summary>A feature of which this build has only a part: what it names is switched off, or back to its default.</summary>
public interface IPartialFeature
{
    IEnumerable<string>? GetFeatureToggleNames();
    IEnumerable<string>? GetClientDefaults();
}
