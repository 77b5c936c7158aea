using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;

namespace Nelvora.Game.Lobby.Icons;

/// <summary>Features don't place icons in the lobby: they ask for them here, and nothing is ever thrown at them.</summary>
public interface IIconService
{
    void AssignIconContainerView(IIconContainerView iconContainerView, IconContainerType containerType);

    /// <summary>Ends when the icon is in the lobby. Returns null if it couldn't be shown. A known icon gets the new data.</summary>
    Task<IconView?> ShowIcon(IAsset? asset, IIconData? data, IconContainerType containerType);
    Task<bool> HideIcon(string iconId, IconContainerType containerType);
}

public interface IIconContainerView
{
    void Construct(IAssetManager assetManager, ILogger logger, int maxVisibleIconCount);
    Task<IconView?> ShowIcon(IIconData iconData, IAsset? asset);
    Task<bool> HideIcon(string id);
}
