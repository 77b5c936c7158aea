/*
 * Shows a locked gate to the masters' levels and plays its opening. Activate runs _appear and
 * begins to listen for the start signal; the Enter button checks the connection and then runs the
 * caller's completion action. The gate doesn't open on the tap itself but when the signal arrives:
 * Open then plays _open and starts a timer that closes the pop-up. Both scenarios work on the same
 * scene objects, so a change to one has to be checked against the other.
 */
using Core.BackendEnvironments;
using Core.Signal;
using Modules.OnlineOnlyMode.Service;
using Modules.UI.Settings.Scripts;
using Nelvora.Core.Views;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Samples;
using Quillfen.ScenarioEditor;
using UI.PopUpNs;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.Masters.Screens;

/// <summary>The gate behind the last level. It opens when the player enters, and is gone afterwards.</summary>
public sealed class NelvoMasterEnterPopup : PopUp
{
    public const string ScreenName = "NelvoMasterEnterPopup";
    /// <summary>
    /// OpenSeconds is counted apart from the steps of _open, so a longer show needs a longer time
    /// here. InsideTheGate is the scale the gate grows to.
    /// </summary>
    private const float DoorWidth = 200, DoorHeight = 700, GateHeight = 1030, CarpetLength = 900, OpenSeconds = 7.017f, InsideTheGate = 8;

    private readonly Button enterButton, _close;

    private readonly TmpPopInEffect _letters = TmpPopInEffect.OnRibbon(FeastTitleHeight);
    private readonly ScenarioBase _appear, _open;
    private IConnectionCheckService _connection = null!;

    [Template(ScreenName)]
    public NelvoMasterEnterPopup()
    {
        SceneObject left, right, lockOnDoors, gate, sky, cup, words, welcome, onwards, paper;
        var title = FeastTitle("Hole Master", EventLooks.Masters);
        title.SceneObject.Add(_letters);
        enterButton = Button("Enter", OnNelvoMasterEnter);
        _close = PageCross(Close);
        var doors = Group(2 * DoorWidth, DoorHeight,
            Card(Gold, 2 * DoorWidth, DoorHeight, Rays(900).At(0, 20), Glow(1000).At(0, 20)),
            left = Door().At(-DoorWidth / 2, 0), right = Door().At(DoorWidth / 2, 0),
            lockOnDoors = Icon("crown", 200).At(0, 36));
        // Both doors use one picture; a scale of -1 mirrors it for the right side.
        right.Transform.LocalScale = new(-1, 1, 1);
        // Clips the doors as they slide apart. The left one moves its centre from -100 to -300 and
        // then covers -400 to -200, just outside the group's edge at -200.
        doors.Add(new Mask());
        Screen(
            AreaSky(IslandLook.Masters), sky = TreasureSky().Off(),
            PopUpContainer = Moment(title.Whole, close: null,
                gate = Group(
                    PopupWidth, GateHeight, Layer(Picture("mastersCarpet"), PopupWidth, CarpetLength).Top(GateHeight - 2),
                    doors.Top(196), Layer(Picture("mastersGate"), PopupWidth, GateHeight))
                    .At(0, -170),
                cup = Group(700, 700,
                    Rays(800).At(0, 0), Glow(1100).At(0, 0), PodiumStep(Winner, 960, 150).At(0, -392),
                    Somebody(Stance.Cheering, "tiger", 290).At(-356, -210),
                    Somebody(Stance.Amazed, "bunny", 290).At(356, -210), Icon("trophy", 700).At(0, 0), Twinkles(820, 700))
                        .At(0, 180)
                        .Off(),
                words = FeastMessageAbove("JX_ELIGIBLE_EVENT_POP_UP_CASE").Whole,
                welcome = Label("MASTERS_WELCOME", Title, 960, lines: 2).At(0, -440).SceneObject.Off(),
                enterButton.Bottom(FeastButton), onwards = Button("Continue", Close).Bottom(FeastButton).SceneObject.Off(),
                _close, paper = Confetti().Off()))
            .With(this);
        gate.Transform.LocalScale = new(1.08f);
        // The steps of zero length put the gate, the doors and the lock back in their closed state
        // before anything is animated. Enter stays disabled until the words have faded in.
        _appear =
        [
            Call(() => SetCanEnter(false)), Call(() => PartMotion.Of(gate).Scale(1, 0).Complete()), Fade(gate, 1, 0, from: 1),
            Shift(left, seconds: 0), Shift(right, seconds: 0), Show(lockOnDoors, _close), Hide(sky, cup, welcome, onwards, paper), Hide(words),
            Call(_letters.PlayPopInAnimation), Pop(title.Whole, 0.4f), Pause(0.4f),
            Show(words), Fade(words, 1, 0.7f, from: 0), Call(() => SetCanEnter(true)),
        ];
        // Enter is disabled and hidden first, so it can't be tapped during the show. The left door
        // runs under Meanwhile, so both doors part together. The sky is shown before the gate
        // fades, so that the fade uncovers it and not the first background.
        _open =
        [
            Call(() => SetCanEnter(false)), Hide(enterButton.SceneObject, words, _close),
            Sound(SoundFxType.Win), Pulse(lockOnDoors, 1.3f), Hide(lockOnDoors),
            Meanwhile(Shift(left, x: -DoorWidth, seconds: 0.8f)), Shift(right, x: DoorWidth, seconds: 0.8f),
            // The way leads into the light until it fills the whole screen, and out of that comes the cup.
            Call(async () => await PartMotion.Of(gate).Scale(InsideTheGate, 0.5f).Ease(Ease.InCubic)),
            Show(sky), Meanwhile(Fade(gate, 0, 0.35f)), Pop(cup, 0.6f), Show(paper), Pop(welcome), Pop(onwards),
        ];
    }

    [Sample("mastersGate")]
    public static SceneObject Sample() => SampleOpening.Open(new NelvoMasterEnterPopup(), new ScreenArguments());

    /// <summary>
    /// Plays _open directly, without the signal, so no timer closes the sample. The two seconds let
    /// _appear end first (0.4 + 0.4 + 0.7 = 1.5); otherwise its last steps would show the words and
    /// enable Enter again in the middle of the show.
    /// </summary>
    [Sample("mastersGateOpen")]
    public static SceneObject Opened()
    {
        var popup = new NelvoMasterEnterPopup();
        var shown = SampleOpening.Open(popup, new ScreenArguments());
        ScenarioBase later = [Pause(2), Play(popup._open)];
        later.ExecuteSafe();
        return shown;
    }

    [Inject]
    public void Inject(IConnectionCheckService connection) => _connection = connection;

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        ListenWhileOpen<NelvoMasterEnterAnimationStartSignal>(Open);
        _appear.ExecuteSafe();
        SignalBus.Get<EnterNelvoMasterFlowSignal>().Invoke(EnterNelvoMastersFlowStep.PopupImpression);
    }

    /// <summary>
    /// Two checks can stop the entry. Both close the pop-up and return before the completion action
    /// is reached.
    /// </summary>
    public void OnNelvoMasterEnter()
    {
        SignalBus.Get<EnterNelvoMasterFlowSignal>().Invoke(EnterNelvoMastersFlowStep.PopupButtonClicked);
        if (_connection.ConnectionLostView.TryShowInternetConnectionLostPopup(
            "NelvoMasterEnterPopup_OnNelvoMasterEnter", onCompleteAction: null))
        {
            Close();
            return;
        }
        // Both conditions are needed: a connection that isn't active stops the entry here just
        // when the backend is cut off as well.
        if (GameHost.Current.Part<BackendAddress>().IsCutOff && !_connection.IsActive())
        {
            Close();
            UIContainer.Instance?.screenManager?.OpenScreen(
                NoInternetConnectionPopUp.ScreenName, new NoInternetConnectionPopUpScreenArguments(static () => { }));
            return;
        }
        // The pop-up stays open here, waiting for the signal that starts the show.
        _screenArguments?.onCompleteAction?.Invoke();
    }

    /// <summary>A tap ends the show early.</summary>
    private void Open()
    {
        _open.ExecuteSafe();
        CloseLater().Forget();
    }

    /// <summary>
    /// The player may have left with Continue during the wait, so the pop-up closes itself just if
    /// it is still active. Without a UIContainer nothing is closed.
    /// </summary>
    private async Task CloseLater()
    {
        await Nelvora.Engine.Hosting.Wait.RealSeconds(OpenSeconds);
        if (UIContainer.Instance?.screenManager?.IsScreenActive(ScreenName) == true)
            Close();
    }

    private void SetCanEnter(bool can) => enterButton.Interactable = can;

    private static SceneObject Door() => Layer(Picture("mastersDoor"), DoorWidth, DoorHeight);
}
