using Nelvora.Core.Foundation;
using Quillfen.Nelvora.AssetManagement.Config;
using RemoteSprites.Scripts.Runtime;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime;

/// <summary>The pictures of stages.</summary>
public sealed class SaveThePiggyRemoteSpriteConfigStages : RemoteSpriteConfigBase, IRemoteSpriteAssetConfig
{
    public const string Id = "SaveThePiggy";

    public override string UniqueId => Id;
    public override string LocalSpritesDirectoryName => UniqueId;
    public override string CachePath => Path.Combine(EngineApplication.PersistentDataPath, LocalSpritesDirectoryName);
    public override string AnalyticsContentType => "SaveThePiggy";
    public override bool UseAtlas => false;
    public override int AtlasCellWidth => 324;
    public override int AtlasCellHeight => 380;
    public override bool UseSpriteAllocator => true;
}
