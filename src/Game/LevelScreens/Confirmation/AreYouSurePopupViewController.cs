/*
 * Walks through the steps of the view data. ShowNextStep applies the components of one step, and
 * past the last it runs SequenceEndedAction and closes. A strip moves on by itself when its
 * scenario ends; otherwise the X button does it, while the main button only runs MainButtonAction.
 * AreYouSureService may close the popup from outside, and once closing has begun _isClosingPopup
 * makes both buttons deaf.
 */
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.AreYouSureV2.Runtime.Modules.AreYouSureV2.Runtime.Signals;
using Quillfen.Nelvora.AreYouSureV2.Runtime.Signals;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.ScenarioEditor;

namespace Quillfen.Nelvora.AreYouSureV2.Runtime;

/// <summary>Shows one step after another; when there is none left, the level is given up, or goes on.</summary>
public sealed partial class AreYouSurePopupViewController : PopupViewBase, IPopupDataInitializable<AreYouSureViewData>
{
    private AreYouSureViewData _viewData = new();
    private AreYouSureContentType _shownContentType;
    /// <summary>
    /// Already points past the step on screen. With two steps it is 2 while the second shows, so
    /// the next X ends the sequence.
    /// </summary>
    private int _nextStepToShow;
    private bool _isClosingPopup;

    public void Initialize(AreYouSureViewData data)
    {
        SignalBus.Get<AreYouSureV2FlowStartedSignal>().Invoke();
        _viewData = data;
        ShowNextStep();
    }

    public void ShowNextStep()
    {
        if (_nextStepToShow < _viewData.AreYouSureSteps.Count)
        {
            foreach (var component in _viewData.AreYouSureSteps[_nextStepToShow++].ComponentsData)
                Show(component);
            return;
        }
        // Data without steps gets here straight from Initialize.
        _viewData.SequenceEndedAction?.Invoke();
        CloseAsync().Forget();
    }

    public void OnMainButtonClicked()
    {
        if (_isClosingPopup)
            return;
        TellClick(AreYouSureClickType.Unspecified);
        _viewData.MainButtonAction?.Invoke();
    }

    public void OnXButtonClicked()
    {
        if (_isClosingPopup)
            return;
        // Told before moving on, because the next step's content overwrites _shownContentType and
        // the click belongs to the one still seen.
        TellClick(AreYouSureClickType.X);
        ShowNextStep();
    }

    /// <summary>The player's own click and the service may both close it: the level is given back once.</summary>
    public override Task CloseAsync()
    {
        // Only the signal is held to the first call; the base close runs each time.
        if (!_isClosingPopup)
            SignalBus.Get<AreYouSureV2PopupClosedSignal>().Invoke();
        _isClosingPopup = true;
        return base.CloseAsync();
    }

    /// <summary>Among the screens: the store opens above it.</summary>
    public override void SetCanvasOrder(int sortingOrder)
    {
        // The base goes first, since its order is replaced below. Without a UIContainer the base's
        // order stays.
        base.SetCanvasOrder(sortingOrder);
        if (canvas != null && UIContainer.Instance is { } screens)
            (canvas.Layer, canvas.Order) = (SortingLayers.ScreenSpaceUI, screens.GetPopupIncrementedOrder());
    }

    /// <summary>
    /// Components take effect in the order of the list, and a type without a case is passed over.
    /// </summary>
    private void Show(AreYouSureBaseComponentData component)
    {
        switch (component)
        {
            case AreYouSureStripComponentData strip: ShowStrip(strip).Forget(); break;
            case AreYouSurePopupComponentData popup: _headerText.SetLocalization(popup.HeaderLocalizationKey, popup.HeaderDefaultText); break;
            case AreYouSureButtonComponentData button: ShowButton(button); break;
            case AreYouSureContentComponentData content: ShowContent(content); break;
        }
    }

    private async Task ShowStrip(AreYouSureStripComponentData strip)
    {
        _stripText.SetLocalization(strip.StripLocalizationKey, strip.StripDefaultText);
        await _stripScenario.ExecuteCommandsSafe();
        ShowNextStep();
    }

    private void ShowContent(AreYouSureContentComponentData content)
    {
        // Also written to the shared analytics data, so the copy the service keeps after closing
        // names the last content shown.
        _shownContentType = _viewData.AnalyticsDataWrapper.ContentType = content.ContentType;
        // A free bomb can't be declined: the main button is the only one left.
        _closeButton.Active = content.ContentType != AreYouSureContentType.HoleBombFree;
        Describe(content);
        _popupScenario.ExecuteSafe();
        SignalBus.Get<AreYouSurePopupImpressionSignal>().Invoke(new AreYouSurePopupImpressionPayload(_viewData.AnalyticsDataWrapper, content.ContentType));
    }

    private void TellClick(AreYouSureClickType type) =>
        SignalBus.Get<AreYouSurePopupClickedSignal>().Invoke(new AreYouSurePopupClickedPayload(_viewData.AnalyticsDataWrapper, _shownContentType, type));
}
