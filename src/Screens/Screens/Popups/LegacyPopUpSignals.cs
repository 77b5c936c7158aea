/*
 * PopUp sends itself with these when it opens and when it starts to close.
 */
namespace UI.PopUpNs.Signals;

public sealed class LegacyPopUpActivatedSignal : Signal<PopUp>;

public sealed class LegacyPopUpDeactivatedSignal : Signal<PopUp>;
