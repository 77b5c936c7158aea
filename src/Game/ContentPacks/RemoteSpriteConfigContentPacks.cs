using Levels;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Config;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.AssetManagement.RemoteSprites;

namespace Nelvora.Game.ContentPacks;

/// <summary>The packs' stickers.</summary>
public sealed class RemoteSpriteConfigContentPacks() : FeatureSpriteConfig(Id, "ContentPacks", 512, 512)
{
    public const string Id = "ContentPack";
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
