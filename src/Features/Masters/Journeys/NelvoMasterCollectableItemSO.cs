/*
 * Describes a gem and chooses between its two sets of pictures. GetCollectableItemSO finds the
 * item by its id, and the picture properties give the local assets until SetRemoteAssets has been
 * called, and the remote ones from then on.
 */
using Data.GameItems;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;

namespace Nelvora.Features.Masters.Journeys;

/// <summary>A gem: its name and pictures ship with the game, or come from outside.</summary>
public sealed class NelvoMasterCollectableItemSO : GameItem
{
    public const string TableName = "NelvoMasterCollectable";
    public const int CROWN_COLLECTABLE_ID = 88888;
    /// <summary>
    /// The id to fall back on. If the table lacks gem 7, for instance, gem 1 is returned, and if
    /// that is missing as well, the lookup throws.
    /// </summary>
    private const int Usual = 1;

    public string itemName = "", localizationKey = "";
    public ResourceAsset? _localCollectableSprite, _localCollectableCardActiveBackgroundSprite;
    private IAsset? _remoteCollectableSprite, _remoteCollectableCardActiveBackgroundSprite;
    /// <summary>
    /// Switches both pictures at once and is never set back, so a SetLocalAssets after
    /// SetRemoteAssets doesn't change what the properties return.
    /// </summary>
    private bool _isRemote;

    public IAsset? CollectableSprite => _isRemote ? _remoteCollectableSprite : _localCollectableSprite;
    public IAsset? CollectableCardActiveBackgroundSprite =>
        _isRemote ? _remoteCollectableCardActiveBackgroundSprite : _localCollectableCardActiveBackgroundSprite;

    /// <summary>Unknown gems are shown as the first one.</summary>
    public static NelvoMasterCollectableItemSO GetCollectableItemSO(int id) =>
        GameItemManager.GetGameItem<NelvoMasterCollectableItemSO>(TableName, id)
        ?? GameItemManager.GetGameItem<NelvoMasterCollectableItemSO>(TableName, Usual)
        ?? throw new FileNotFoundException($"the content has no GameItems/{TableName}/{Usual}");

    public void SetRemoteAssets(IAsset sprite, IAsset background)
    {
        _remoteCollectableSprite = sprite;
        _remoteCollectableCardActiveBackgroundSprite = background;
        _isRemote = true;
    }

    public void SetLocalAssets(ResourceAsset sprite, ResourceAsset background) =>
        (_localCollectableSprite, _localCollectableCardActiveBackgroundSprite) = (sprite, background);
}
