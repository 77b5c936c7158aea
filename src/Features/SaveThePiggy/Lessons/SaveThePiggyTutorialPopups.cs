/*
 * Builds the three popups of the tutorial and turns what the player does into the end of a step.
 * Steps 1 and 2 end through Complete in the shared base, which sends the step's id to the flow
 * controller once and closes the popup. Step 3 only closes itself, and the flow controller reports
 * its end when drawing starts. Its finger is moved in each frame along the hint line of the
 * current stage.
 */
using Core.Signal;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.MiniGameLiveOp.Runtime;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Controllers;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Signals;
using Quillfen.Nelvora.SaveThePiggy.Runtime.View;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime;

/// <summary>A step of the tutorial. Reports its end once.</summary>
public abstract class SaveThePiggyTutorialStepView(string id) : PopupViewBase, IPopupDataInitializable<SaveThePiggyTutorialPopupData>
{
    /// <summary>
    /// More than one event can end a step: in step 2, a click in the list and the closing of a
    /// popup may both arrive.
    /// </summary>
    private bool _isCompleted;

    public virtual void Initialize(SaveThePiggyTutorialPopupData data) { }

    protected void Complete()
    {
        if (_isCompleted)
            return;
        // Set before the signal and Close, so that a call coming back from either of them returns
        // at once.
        _isCompleted = true;
        SignalBus.Get<TutorialStepCompletedAnalyticSignal>().Invoke(id, "", "");
        Close();
    }
}

/// <summary>In the lobby, a piggy needs help.</summary>
public sealed class SaveThePiggyTutorialStep1View : SaveThePiggyTutorialStepView
{
    private ISaveThePiggyDataProvider _dataProvider = null!;

    [Template(SaveThePiggyTutorialFlowController.Step1)]
    public SaveThePiggyTutorialStep1View() : base(SaveThePiggyTutorialFlowController.Step1)
    {
        SceneObject land, piggy, title = FeastTitle("Help!", EventLooks.SaveThePiggy).Whole;
        // FrightenedPiggy gets these same objects and aims its pupils by their anchored positions.
        // It picks one by a remainder of their number, so the array must not be empty.
        SceneObject[] bees =
        [
            Bee(-400, 470, 0.2f, 300), Bee(390, 540, 0.6f, 270, isTurned: true), Bee(-430, 60, 0.9f, 230),
            Bee(440, 130, 0.4f, 250, isTurned: true), Bee(-60, 640, 0.1f, 200), Bee(420, -290, 0.8f, 210, isTurned: true),
        ];
        Screen(
            land = AreaSky(IslandLook.Garden),
            Moment(title, Complete,
                Group(0, 0, [piggy = Group(0, 0, Standing(new FrightenedPiggy(bees), 0, MomentGround + 20)).At(0, 0), .. bees]).At(0, 0).Stays(),
                FeastMessage("Bees are after the piggy! Draw a line, and keep it safe.").Whole,
                Button("Save it!", OnAccepted).Bottom(FeastButton)))
            .With(this);
        _showScenario = [.. Unveil(land, title, piggy)];
        _hideScenario = [Sink(SceneObject)];
    }

    /// <summary>
    /// The provider is first read when the button is pressed, so it may arrive after the
    /// constructor has built the screen.
    /// </summary>
    [Inject]
    public void Inject(ISaveThePiggyDataProvider dataProvider) => _dataProvider = dataProvider;

    [Sample("piggyInvitation")]
    public static SaveThePiggyTutorialPopupData Invitation() => new();

    private void OnAccepted()
    {
        // Completes first: the flow controller then starts to listen for the opening of the list
        // of stages, which the next signal asks for.
        Complete();
        SignalBus.Get<MiniGameShowPopupSignal>().Invoke(_dataProvider.EventId, "Tutorial");
    }

    private static SceneObject Bee(float x, float y, float phase, float size, bool isTurned = false)
    {
        // The bees on the left are mirrored by a scale of -1, and those on the right, with
        // isTurned, keep the picture as it is. The flight grows with the size: a bee of 210 gets a
        // height of 30 and 26.25 across.
        var bee = Group(size, size, Icon("beeWings", size).At(0, 0), Icon("bee", size).At(0, 0)).At(x, y);
        bee.Transform.LocalScale = new Vector3(isTurned ? 1 : -1, 1, 1);
        bee.Add(new Floating(height: size / 7, seconds: 1.2f, swing: 8, phase: phase, across: size / 8));
        return bee;
    }
}

/// <summary>In the list of stages, a hand points at the first one. It blocks nothing.</summary>
public sealed class SaveThePiggyTutorialStep2View : SaveThePiggyTutorialStepView
{
    [Template(SaveThePiggyTutorialFlowController.Step2)]
    public SaveThePiggyTutorialStep2View() : base(SaveThePiggyTutorialFlowController.Step2)
    {
        // Placed relative to the list's own constant, so the hand follows if the first stage is
        // moved there.
        var hand = Icon("hand", 180).Top(SaveThePiggyStagesPopupView.FirstStage + 180, 380);
        Screen(hand).With(this);
        hand.SceneObject.Add(new Floating(height: 18, seconds: 0.9f, across: -18));
    }

    public override void Initialize(SaveThePiggyTutorialPopupData data)
    {
        // A click counts if it comes from the list itself. One from "in_level", as step 3 sends
        // it, is ignored. The closing below counts whatever its arguments are, so the hand doesn't
        // outlive the list.
        Listen<SaveThePiggyButtonClickedSignal>((string _, string page) =>
        {
            if (page == "main_popup")
                Complete();
        });
        Listen<SaveThePiggyPopupClosedSignal>((string _, string _) => Complete());
    }
}

/// <summary>In the first stage, a hand draws the line until the player does.</summary>
public sealed class SaveThePiggyTutorialStep3View : SaveThePiggyTutorialStepView, IEachFrame, IClosedByBackKey
{
    /// <summary>
    /// Round is in seconds. The finger draws for 0.75 of it, 1.95 seconds, and rests at the end of
    /// the line for the other 0.65.
    /// </summary>
    private const float Round = 2.6f, DrawingShare = 0.75f;

    private readonly SceneObject _finger;
    private ISaveThePiggyGameController _game = null!;

    [Template(SaveThePiggyTutorialFlowController.Step3)]
    public SaveThePiggyTutorialStep3View() : base(SaveThePiggyTutorialFlowController.Step3) =>
        Screen(_finger = Group(0, 0, PointingHand(190)).At(0, 0), Label("Draw a roof over the piggy!", Title.At(66).On(Green), 960).Bottom(180))
            .With(this);

    [Inject]
    public void Inject(ISaveThePiggyGameController game) => _game = game;

    public override void Initialize(SaveThePiggyTutorialPopupData data)
    {
        // Close and not Complete: the flow controller listens to the same drawing signal and
        // reports the step, and leaving the stage without drawing must not count as done.
        Listen<SaveThePiggyDrawingStartedSignal>(Close);
        Listen<SaveThePiggyCloseSignal>(Close);
    }

    /// <summary>This popup is in front of the stage, but doesn't block it. So the back key leaves the stage.</summary>
    public void OnExitButtonDown()
    {
        SignalBus.Get<SaveThePiggyButtonClickedSignal>().Invoke("x_clicked", "in_level");
        _game.CloseStage();
    }

    public void EachFrame()
    {
        // Two points are the least that make a piece to move along. Without a stage, a hint line
        // or a second point, the finger stays where it is.
        if (_game.CurrentStageState?.StageData.HintLine?.Points is not { Count: > 1 } line)
            return;
        // The place on the line, counted in points. With 5 points and 1.3 seconds into the round:
        // 0.5 / 0.75 = 0.667 of the way, times 4 pieces = 2.67, so two thirds of the way from
        // point 2 to point 3. Every piece takes the same time, so the finger is faster on long
        // ones.
        var share = MathF.Min((float)(GameHost.Current.Clock.Now % Round / Round) / DrawingShare, 1) * (line.Count - 1);
        // At the end of the line share is 4 in that example. Capping place at 3 gives a fraction
        // of 1, which is the last point; without the cap, place + 1 would be past the end of the
        // list.
        var place = Math.Min((int)share, line.Count - 2);
        Placing.RectOf(_finger).AnchoredPosition = Vector2.Lerp(line[place], line[place + 1], share - place) / StageArt.Scale;
    }
}
