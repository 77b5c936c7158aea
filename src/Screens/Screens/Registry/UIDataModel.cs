using Quillfen.Nelvora.AssetManagement.Data;

namespace Nelvora.Game.Screens.Registry;

/// <summary>The part of the game that a screen belongs to.</summary>
public enum UIState { MENU, SHAREDPLAY, NORMALSEQUENCE, DAILY, ALL, VORLANDA, NONE }

/// <summary>One named screen.</summary>
public sealed class UIDataModel
{
    /// <summary>The name that the screen returns for itself.</summary>
    public required string screenName { get; init; }

    /// <summary>The class of its behaviour object, if it has one.</summary>
    public string screenFunction { get; init; } = "";
    public bool preload { get; init; }
    public UIState uiState { get; init; } = UIState.NONE;

    /// <summary>The address of its template; none while no feature has brought one.</summary>
    public string? uiPrefab { get; set; }
    public bool isSystemPopup { get; init; }

    /// <summary>Set for screens whose template is loaded as an asset.</summary>
    public AddressableAsset? addressableAsset { get; init; }
    public bool IsAddressable => !string.IsNullOrEmpty(addressableAsset?.AssetGUID);
}

/// <summary>One place of the lobby's navigation bar.</summary>
public sealed class NavigationMenuItemModel
{
    public required string screenName { get; init; }
    public string? prefab { get; init; }

    /// <summary>Inactive places have a button, but no page.</summary>
    public bool isActive { get; init; } = true;
}
