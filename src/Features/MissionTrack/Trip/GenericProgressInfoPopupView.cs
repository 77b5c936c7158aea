using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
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
        BalloonDuck whole = new(126), hurt = new(126);
        hurt.Keep(2);
        SceneObject shade, panel;
        Screen(
            shade = Shade(),
            panel = Popup("Balloon Trip", 1500, OnClickCloseButton,
                Line(whole.SceneObject, "Win levels to fly higher. Presents wait on the clouds!").Top(110),
                Line(hurt.SceneObject, "Lose a level, and a balloon pops.").Top(460),
                Line(Group(260, 130, TripArt.Cloud(260).At(0, -44), Icon("duck", 120).SceneObject.At(0, 40)), "Without balloons you fall back to the last cloud. New ones wait there.").Top(810),
                Button("OK", OnClickCloseButton, Green, 480, 170).Bottom(64)))
            .With(this);
        (_showScenario, _hideScenario) = ([Meanwhile(Fade(shade, 0.72f)), Pop(panel)], [Fade(SceneObject, 0)]);
    }

    [Sample("balloonTripInfo")]
    public static GenericProgressLiveOpViewData Explanation() => new("sample", 0);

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

    private static SceneObject Line(SceneObject picture, string text) => Card(Sky, 880, 320, Group(270, 270, picture.At(0, 0)).Left(20), Label(text, Ink, 540, lines: 4).Right(36));

    private void OnClickCloseButton()
    {
        Close();
        SignalBus.Get<GenericProgressPopupClickedSignal>().Invoke(new(_data.Id, _data.ImpressionSource, SceneObject.Name, "TapToClose"));
    }
}
