namespace Quillfen.Nelvora.PickingGame.Runtime;

/// <param name="X">The column.</param>
/// <param name="Y">The row.</param>
/// <param name="StageIndex">The stage of the tapped board, which may already have been replaced by the next one.</param>
public sealed record PickingGameTileClickedPayload(int X, int Y, int StageIndex);

/// <param name="X">The column.</param>
/// <param name="Y">The row.</param>
/// <param name="RevealedItemId">The item that was found under this tile, or null.</param>
public sealed record PickingGameTileRevealedPayload(int X, int Y, string? RevealedItemId);

/// <param name="ShowInfoIndicator">True if the icon should be marked.</param>
/// <param name="UnclaimedRewards">The number of stages that wait to be paid.</param>
public sealed record PickingGameUpdateIndicatorsPayload(bool ShowInfoIndicator, int UnclaimedRewards);

// All these signals use the event's id as key.

public sealed class PickingGameTileClickedSignal : IdentitySignal<string, PickingGameTileClickedPayload>;

/// <summary>Sent when a tile was paid for and is removed.</summary>
public sealed class PickingGameTileRevealedSignal : IdentitySignal<string, PickingGameTileRevealedPayload>;
public sealed class PickingGameUpdateIndicatorsSignal : IdentitySignal<string, PickingGameUpdateIndicatorsPayload>;
