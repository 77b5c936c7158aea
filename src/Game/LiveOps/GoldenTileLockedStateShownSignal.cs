namespace Modules.GameElementsAndFeature.Signals;

/// <summary>The lobby shows that golden tiles are still locked.</summary>
public sealed class GoldenTileLockedStateShownSignal : Signal;
