/*
 * Builds the page that explains the trip and reports by signals when it is shown, clicked and
 * closed. The constructor lays out the three explanations and sets the scenarios for coming and
 * going. Initialize stores the data whose id and impression source the later signals carry, so it
 * must run before the page is closed.
 */
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine.Views;
using Quillfen.Nelvora.Promotions.Runtime;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.GenericProgressLiveOp.Runtime;

/// <summary>Explains the trip in three pictures.</summary>
public sealed class GenericProgressInfoPopupView : PopupViewBase, IPopupDataInitializable<GenericProgressLiveOpViewData>
{
    private GenericProgressLiveOpViewData _data = new("", 0);

    [Template("BalloonTripInfo")]
    public GenericProgressInfoPopupView()
    {
        BalloonDuck whole = new(124, isSmall: true), hurt = new(124, isSmall: true);
        // Two of three balloons stay, as after one lost level.
        hurt.Keep(2);
        // Assigned inside the Screen call, because the show scenario pops the panel alone, while
        // the hide scenario fades the whole page with its shade.
        SceneObject panel;
        Screen(
            Shade(),
            panel = HowItWorks(AboveClouds(400, Reader(-130), new BalloonDuck(150, isSmall: true).At(200, 10).SceneObject), OnClickCloseButton,
                Explanation(whole.SceneObject, ExplainingWords("Win levels to fly higher. Presents wait on the clouds!")),
                Explanation(hurt.SceneObject, ExplainingWords("Lose a level, and a balloon pops.")),
                Explanation(
                    Group(210, 130, Icon("tripCloud", 210).At(0, -40), Icon("tripDuck", 128).SceneObject.At(0, 28)),
                    ExplainingWords("Without balloons you fall back to the last cloud. New ones wait there."))))
            .With(this);
        _showScenario = [Pop(panel)];
        _hideScenario = [Fade(SceneObject, 0)];
    }

    [Sample("balloonTripInfo")]
    public static GenericProgressLiveOpViewData Trip() => new("sample", 0);

    public void Initialize(GenericProgressLiveOpViewData data)
    {
        _data = data;
        SignalBus.Get<GenericProgressPopupShownSignal>().Invoke(new(data.Id, data.ImpressionSource, SceneObject.Name));
    }

    public override void Close()
    {
        base.Close();
        SignalBus.Get<GenericProgressPopupCloseSignal>().Invoke(new(_data.Id, _data.ImpressionSource, SceneObject.Name));
    }

    private void OnClickCloseButton()
    {
        // Closing comes first, so the closed signal goes out before the clicked one. A call of
        // Close from elsewhere sends only the closed signal.
        Close();
        SignalBus.Get<GenericProgressPopupClickedSignal>().Invoke(new(_data.Id, _data.ImpressionSource, SceneObject.Name, "TapToClose"));
    }
}
