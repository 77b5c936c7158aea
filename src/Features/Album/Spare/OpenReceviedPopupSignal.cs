
// Those that are keyed know an album by its event.
namespace Modules.CardsLiveOp.Runtime.Signals;

/// <summary>Would open what was received from friends.</summary>
public sealed class OpenReceviedPopupSignal : Signal;
