/*
 * Makes the asset for a pack's sticker from its stickerUrl, or null if that is missing or empty;
 * the shared Id ties the asset to the sprite configuration declared here.
 */
using Levels;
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
    public static IAsset? Of(CollectionScreenContentPackData pack) =>
        pack.stickerUrl is { Length: > 0 } address ? RemoteSpriteAsset.Of(address, RemoteSpriteConfigContentPacks.Id) : null;
}
