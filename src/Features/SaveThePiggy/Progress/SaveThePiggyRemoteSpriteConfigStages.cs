/*
 * Gives stage thumbnails their own sprite configuration, whose Id the data provider attaches to
 * each thumbnail.
 */
using Quillfen.Nelvora.AssetManagement.Config;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime;

/// <summary>The pictures of stages.</summary>
public sealed class SaveThePiggyRemoteSpriteConfigStages() : FeatureSpriteConfig(Id, "SaveThePiggy", 324, 380)
{
    public const string Id = "SaveThePiggy";
}
