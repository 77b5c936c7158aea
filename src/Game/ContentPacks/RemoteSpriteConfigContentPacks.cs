using Levels;
using Nelvora.Core.Foundation;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Config;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.AssetManagement.RemoteSprites;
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

public static class ContentPackStickers
{
    /// <summary>Where the backend would put the address of a picture that ships with the game.</summary>
    private const string ShippedPicture = "@picture/";

    public static IAsset? Of(CollectionScreenContentPackData pack) => pack.stickerUrl switch
    {
        null or "" => null,
        var shipped when shipped.StartsWith(ShippedPicture, StringComparison.Ordinal) => new ResourceAsset("sprites/" + shipped[ShippedPicture.Length..]),
        var path => new RemoteSpriteAsset(path, RemoteSpriteConfigContentPacks.Id),
    };
}
