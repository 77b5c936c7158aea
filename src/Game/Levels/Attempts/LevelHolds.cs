/*
 * Lists which signals stop the playing time and which let it run again. LevelUpdateRunner
 * subscribes to both sides of each pair. A pause adds a lock to its counter and a resume takes one
 * away.
 */
using Modules.BoosterInventory.Runtime.Signals;
using Modules.OnlineOnlyMode.Service;
using Modules.UI.Settings.Scripts;
using Nelvora.Game.Store;
using Quillfen.Nelvora.AreYouSureV2.Runtime.Modules.AreYouSureV2.Runtime.Signals;
using Quillfen.Nelvora.LevelContinuePause.Runtime;
using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Modules.Level.Scripts;

/// <summary>Pairs of signals that stop and restart the counting of playing time.</summary>
internal static class LevelHolds
{
    /// <summary>
    /// Each pause needs exactly one resume: a popup that signals opening twice and closing once
    /// leaves one lock, and the time stands still.
    /// </summary>
    public static IEnumerable<(BaseSignal Pause, BaseSignal Resume)> All() =>
    [
        Pair<LevelPauseSignal, LevelContinueSignal>(),
        Pair<SettingsPopupOpenedSignal, SettingsPopupClosedSignal>(),
        Pair<OpenStoreSignal, CloseStoreSignal>(),
        Pair<IAPCompletedPopupOpenedSignal, IAPCompletedPopupClosedSignal>(),
        Pair<BoosterTutorialPopupOpenedSignal, BoosterTutorialEndedSignal>(),
        Pair<ConnectionLostPopupOpenedSignal, ConnectionLostPopupClosedSignal>(),
        Pair<AreYouSureV2FlowStartedSignal, AreYouSureV2PopupClosedSignal>(),
        Pair<AreYouSureV1PopupOpenedSignal, AreYouSureV1PopupClosedSignal>(),
    ];

    private static (BaseSignal, BaseSignal) Pair<TPause, TResume>() where TPause : BaseSignal, new() where TResume : BaseSignal, new() =>
        (SignalBus.Get<TPause>(), SignalBus.Get<TResume>());
}
