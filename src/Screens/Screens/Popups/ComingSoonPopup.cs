/*
 * Tells the rest of the game, through signals, that the popup was shown and which button ended it,
 * then closes it. Both buttons go through Leave, which differs for them only in the value it
 * sends.
 */
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Quillfen.Nelvora.Promotions.Runtime;

namespace Modules.UI.AssetManagement.Scripts;

public sealed record ComingSoonViewData;

public sealed class ComingSoonPopupImpressionSignal : Signal;

/// <summary>Says which button was pressed.</summary>
public sealed class ComingSoonPopupClickedSignal : Signal<string>;

/// <summary>Tells that new levels are on their way, when there is none left to play.</summary>
public sealed partial class ComingSoonPopup : PopupViewBase, IPopupDataInitializable<ComingSoonViewData>
{
    public const string ButtonValueContinue = "continue", ButtonValueClose = "close";

    public void Initialize(ComingSoonViewData data) => SignalBus.Get<ComingSoonPopupImpressionSignal>().Invoke();

    public void OnContinueClicked() => Leave(ButtonValueContinue);
    public void ClosePopup() => Leave(ButtonValueClose);

    private void Leave(string button)
    {
        SignalBus.Get<ComingSoonPopupClickedSignal>().Invoke(button);
        CloseAndDestroy().Forget();
    }

    /// <summary>
    /// Destroying waits for CloseAsync, because that plays the fade and raises OnClosed; destroying
    /// the object earlier would cut both off.
    /// </summary>
    private async Task CloseAndDestroy()
    {
        await CloseAsync();
        SceneObject.Destroy();
    }
}
