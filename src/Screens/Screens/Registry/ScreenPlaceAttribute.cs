namespace Nelvora.Game.Screens.Registry;

/// <summary>Tells the registry how a screen differs from the usual ones.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ScreenPlaceAttribute : Attribute
{
    /// <summary>Screens of a level are made ready with it.</summary>
    public UIState State { get; init; } = UIState.ALL;

    /// <summary>The screen lies over all others, even while the general screens are hidden.</summary>
    public bool IsSystemPopup { get; init; }

    /// <summary>Loaded as an asset when it is asked for.</summary>
    public bool IsAsset { get; init; }
}
