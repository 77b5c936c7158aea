namespace Quillfen.Nelvora.LevelContinuePause.Runtime;

/// <summary>Belongs to boards of tiles.</summary>
public sealed class TileSlideAnimationFinishedSignal : Signal;

/// <summary>Belongs to boards of tiles.</summary>
public sealed class LuckyTileSpinningAnimationFinishedSignal : Signal;
