using Nelvora.Core.Foundation;
using Quillfen.Nelvora.AssetManagement.Config;
using RemoteSprites.Scripts.Runtime;

namespace Nelvora.Game.ContentPacks;

/// <summary>The packs' stickers.</summary>
public sealed class RemoteSpriteConfigContentPacks : RemoteSpriteConfigBase, IRemoteSpriteAssetConfig
{
    public const string Id = "ContentPack";

    public override string UniqueId => Id;
    public override string LocalSpritesDirectoryName => UniqueId;
    public override string CachePath => Path.Combine(EngineApplication.PersistentDataPath, LocalSpritesDirectoryName);
    public override string AnalyticsContentType => "ContentPacks";
    public override bool UseAtlas => false;
    public override bool UseSpriteAllocator => true;
    public override int AtlasCellWidth => 512;
    public override int AtlasCellHeight => 512;
}
