namespace Quillfen.Nelvora.Foundation;

/// <summary>A feature that this build contains only in part. The switches that it names are off, and its values have their defaults.</summary>
public interface IPartialFeature
{
    IEnumerable<string>? GetFeatureToggleNames();
    IEnumerable<string>? GetClientDefaults();
}
