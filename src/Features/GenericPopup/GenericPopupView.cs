/*
 * Fills the popup with the data of one event and reports how it is closed. OnWake has to collect
 * the buttons before Initialize runs, or none of them would get the popup's id. The cross, a large
 * button and CloseExternal each call Close and then raise GenericPopupClosedSignal, with a reason
 * that tells the player's closing from the event's.
 */
using Modules.GenericPopup.Runtime.Signals;
using Modules.GenericPopup.Runtime.Strategy;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Promotions.Runtime;

namespace Modules.GenericPopup.Runtime;

/// <summary>A popup whose content comes from the backend, which also chooses one of the templates.</summary>
public sealed partial class GenericPopupView : PopupViewBase, IPopupDataInitializable<GenericPopupViewData>
{
    private readonly TimerView? _timer;
    private CtaButtonView[] _ctaButtonsView = [];
    private GenericPopupViewData? _data;

    public void Initialize(GenericPopupViewData data)
    {
        _data = data;
        _timer?.BindTimer(data.TimeLeft);
        // An event without an end has no time to count down, so its timer is hidden.
        _timer?.SceneObject.Active = data.TimeLeft.Value != LiveOpsUtility.EndlessTimeSpan;
        foreach (var button in _ctaButtonsView)
            button.Activate(data.Id);
        Listen<GenericPopupCloseByCtaSignal>(OnCloseByCta);
        // Includes inactive labels; one without a Text component is listed with an empty text.
        data.LocalizationInformationList =
            [
                .. SceneObject.GetAllInChildren<LocalizedText>(includeInactive: true)
                    .Select(static text => (text.LocalizedKey, text.SceneObject.Get<Text>()?.Value ?? "")),
            ];
    }

    public void OnCloseButtonClicked()
    {
        Close();
        SignalBus.Get<GenericPopupCloseClickedSignal>().Invoke(Id);
        SignalBus.Get<GenericPopupClosedSignal>().Invoke(Reason.User, Id);
    }

    /// <summary>Closes the popup without the player.</summary>
    public void CloseExternal()
    {
        Close();
        SignalBus.Get<GenericPopupClosedSignal>().Invoke(Reason.Other, Id);
    }

    protected override void OnWake() => _ctaButtonsView = [.. SceneObject.GetAllInChildren<CtaButtonView>(includeInactive: true)];
    protected override void OnDestroy() => _timer?.UnBindTimer();

    /// <summary>
    /// Empty until Initialize has run.
    /// </summary>
    private string Id => _data?.Id ?? "";

    private void OnCloseByCta(string id)
    {
        // The signal carries only an id, so a popup must ignore those meant for another.
        if (id != Id)
            return;
        Close();
        SignalBus.Get<GenericPopupClosedSignal>().Invoke(Reason.User, Id);
    }
}
