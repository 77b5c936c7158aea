/*
 * Plays the show scenario of one promotion's explanation and reports its opening, tap and closing
 * by signals. A tap or a close signal with the promotion's Id closes it. Initialize must come
 * first, since the later signals carry the data it stores.
 */
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Quillfen.ScenarioEditor;

namespace Quillfen.Nelvora.Promotions.Runtime;

/// <summary>Explains a promotion over its popup, until the player taps.</summary>
public class PromotionInfoPopupView : PopupViewBase, IPopupDataInitializable<PromotionViewData>
{
    private PromotionViewData _data = null!;

    public void Initialize(PromotionViewData data)
    {
        _data = data;
        _showScenario.ExecuteCommandsSafe().Forget();
        Listen<PromotionClosePopupIdentitySignal>(Close, data.Id);
        SignalBus.Get<PromotionInfoPopupOpenedSignal>().Invoke(data);
    }

    public void OnTapToContinueClicked()
    {
        SignalBus.Get<PromotionInfoPopupClickedSignal>().Invoke(_data, "TapToContinueClicked");
        Close();
    }

    public override void Close() => CloseAndNotify().Forget();

    private async Task CloseAndNotify()
    {
        // Awaited first, so listeners hear of the closing after it has run.
        await CloseAsync();
        SignalBus.Get<PromotionInfoPopupClosedSignal>().Invoke(_data);
    }
}
