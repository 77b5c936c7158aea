/*
 * Shows on a board sign how much of what a gate or chest asks for has been swallowed. The object
 * starts inactive; Initialize wakes it, builds the sign from the group's data and starts
 * listening. News of progress rewrites the counter, and news that the group was seen open plays
 * the leaving scenario: a burst, a shrink, then the object is switched off. The sign's glass is
 * switched and destroyed separately, so this view passes its own enabling, disabling and
 * destruction on to it.
 */
using Common.ScenarioEditor;
using Modules.HoleGame.Runtime.Blockers.Data;
using Modules.HoleGame.Runtime.Blockers.Signals;
using Modules.HoleGame.Runtime.Data;
using Nelvora.Engine;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Motion;
using Nelvora.Game.HoleGame.Blockers;
using Nelvora.Game.HoleGame.Look;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;

namespace Modules.HoleGame.Runtime.View;

/// <summary>The place above a gate or a chest where a sign tells what it asks for. It is hidden until its group needs it.</summary>
public sealed class HoleGameGoalBlockerIndicatorView : GameView
{
    public const string GoalTrackerFormat = "{0}/{1}";

    /// <summary>About as much room as the sign takes on the board.</summary>
    private static readonly Vector3 Size = new(5, 1.4f, 1.4f);

    private readonly ScenarioBase _completedScenario;
    private BlockerSign? _sign;
    private HoleGameBlockerType _blockerType;
    private int _goalTarget, _blockerGroupId;
    private bool _hasLeft;

    public HoleGameGoalBlockerIndicatorView()
    {
        new SceneObject("goal indicator") { Active = false }.With(this);
        Scenario completed =
        [
            Call(() => GameHost.Current.Part<BoardRenderer>().Effects.Burst(Transform.Position, Bursts.Grow)),
            Call(async () => await Transform.ScaleTo(0, 0.3f).Ease(Ease.InBack)),
            Call(() => SceneObject.Active = false),
        ];
        _completedScenario = completed;
    }

    /// <summary>The picture for the compass. Without one, the compass shows the item that is asked for.</summary>
    public Sprite? BlockerTargetSprite { get; init; }

    public void Initialize(HoleGameGoalBlockerGroupData group)
    {
        _blockerType = group.BlockerType;
        _blockerGroupId = group.BlockerGroupId;
        _goalTarget = group.BlockerGoalAmount;
        // If this triggers OnEnable, ShowSign finds no sign yet and does nothing.
        SceneObject.Active = true;
        _sign = new BlockerSign(group, Transform);
        ShowProgress(group.GoalProgress);
        Listen<GoalBlockerProgressSignal>(OnProgress, _blockerType);
        // This signal is not narrowed to a blocker type, so its handler compares type and id. The
        // progress signal above is narrowed to the type, which leaves just the id to check.
        Listen<GoalBlockerShowCompletedAnimationSignal>(OnCompletedShown);
    }

    public Bounds GetViewBounds() => new(Transform.Position, Size);

    /// <summary>Lets the sign burst, before the blocker below it gives way.</summary>
    public void Leave()
    {
        // Leave is public and also runs on the signal, so the flag keeps the scenario from
        // starting twice. A sign that is not showing has nothing to burst.
        if (_hasLeft || !SceneObject.Active)
            return;
        _hasLeft = true;
        _completedScenario.ExecuteSafe();
    }

    protected override void OnEnable() => ShowSign(true);
    protected override void OnDisable() => ShowSign(false);
    protected override void OnDestroy() => _sign?.Glass.Destroy();

    private void ShowSign(bool isShown)
    {
        // There is no sign before Initialize, and its glass may be destroyed before this view is
        // disabled.
        if (_sign is { Glass.IsDestroyed: false } sign)
            sign.Glass.Active = isShown;
    }

    /// <summary>
    /// More may be swallowed than is asked for, so the count is capped: 12 of 10 reads "10/10".
    /// </summary>
    private void ShowProgress(int progress) =>
        _sign?.Show(string.Format(GoalTrackerFormat, Math.Min(progress, _goalTarget), _goalTarget));

    private void OnProgress(GoalBlockerProgressPayload news)
    {
        if (news.BlockerGroupId == _blockerGroupId)
            ShowProgress(news.NewProgress);
    }

    private void OnCompletedShown(HoleGameBlockerType blockerType, int blockerGroupId)
    {
        if ((blockerType, blockerGroupId) != (_blockerType, _blockerGroupId))
            return;
        SignalBus.Get<GoalBlockerShowCompletedAnimationSignal>().Unsubscribe(OnCompletedShown);
        Leave();
    }
}
