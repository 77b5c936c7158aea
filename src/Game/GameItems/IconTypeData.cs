/*
 * Describes an icon of the "Icon" table and chooses its picture from a local or a remote asset by
 * a flag.
 */
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;

namespace Data.GameItems;

public enum IconColors { Red = 0, Orange = 1, Yellow = 2, Green = 3, Blue = 4, Purple = 5, Pink = 6, Mix = 7, Brown = 8 }

/// <summary>An icon whose picture ships with the game or comes from outside.</summary>
public sealed class IconTypeData : GameItem
{
    public const string TableName = "Icon";

    public string? iconName;
    public IconColors iconColor;
    public ResourceAsset? _localIconSprite;
    public bool _isRemote;
    public IAsset? _remoteIconSprite;

    /// <summary>
    /// With the flag set, a missing remote picture gives null; there is no fallback to the local
    /// one.
    /// </summary>
    public IAsset? IconSprite => _isRemote ? _remoteIconSprite : _localIconSprite;

    public static IconTypeData? GetIconTypeData(int id) => GameItemManager.GetGameItem<IconTypeData>(TableName, id);

    public void SetRemoteAsset(IAsset asset) => (_remoteIconSprite, _isRemote) = (asset, true);
    /// <summary>
    /// Leaves _isRemote alone, so after SetRemoteAsset the remote picture is still the one in use.
    /// </summary>
    public void SetLocalAsset(ResourceAsset resource) => _localIconSprite = resource;
}
