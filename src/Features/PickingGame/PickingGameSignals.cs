using Nelvora.Core.Signals;

namespace Quillfen.Nelvora.PickingGame.Runtime;

/// <param name="X">The column.</param>
/// <param name="Y">The row.</param>
/// <param name="StageIndex">The board that it was tapped on may have been left since.</param>
public sealed record PickingGameTileClickedPayload(int X, int Y, int StageIndex);

/// <param name="X">The column.</param>
/// <param name="Y">The row.</param>
/// <param name="RevealedItemId">The item that was found under this tile, or null.</param>
public sealed record PickingGameTileRevealedPayload(int X, int Y, string? RevealedItemId);

/// <param name="ShowInfoIndicator">The dig calls the player to look.</param>
/// <param name="UnclaimedRewards">The number of stages that wait to be paid.</param>
public sealed record PickingGameUpdateIndicatorsPayload(bool ShowInfoIndicator, int UnclaimedRewards);

// All these signals use the event's id as key.

public sealed class PickingGameTileClickedSignal : IdentitySignal<string, PickingGameTileClickedPayload>;

/// <summary>The tile was paid for.</summary>
public sealed class PickingGameTileRevealedSignal : IdentitySignal<string, PickingGameTileRevealedPayload>;
public sealed class PickingGameUpdateIndicatorsSignal : IdentitySignal<string, PickingGameUpdateIndicatorsPayload>;
