/*
 * Shows a card with the wanted item, a count and, at the end, a tick for one blocker group.
 * Initialize binds the card to its group and starts listening for progress. Completion has two
 * stages: the completed signal stops the counting and plays the tick, then the signal that the
 * opening was shown sets IsCompleted and fades the card away. Meanwhile UpdateTrackerView can hide
 * or show the card as room allows.
 */
using Modules.HoleGame.Runtime.Blockers.Data;
using Modules.HoleGame.Runtime.Blockers.Signals;
using Modules.HoleGame.Runtime.Data;
using Nelvora.Game.Presentation.Sounds;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.HoleGame.Runtime.View;

/// <summary>Shows on the play screen what a gate or a chest asks for.</summary>
public sealed class HoleGameGoalBlockerTrackerView : GameView, IComparable<HoleGameGoalBlockerTrackerView>
{
    private const float Width = 254;

    private readonly Image goalTrackerImage;
    private readonly LocalizedText goalTrackerText;
    private readonly ScenarioBase hideScenario, showScenario, completedScenario, priorityHideScenario, priorityShowScenario;
    private HoleGameBlockerType _blockerType;
    private int _goalTarget, _blockerGroupId, _currentGoalProgress;

    public HoleGameGoalBlockerTrackerView(string icon)
    {
        SceneObject tick;
        const float middle = -HoleGameGoalProgressItemView.Hidden / 2;
        Card(Violet, Width, HoleGameGoalProgressItemView.Height,
            goalTrackerImage = Icon("star", 68).Left(11, middle + 4),
            Icon(icon, 60).Left(48, middle - 16),
            goalTrackerText = Label("", Number, 130).Right(14, middle),
            tick = Icon("tick", 60).Right(30, middle).Off())
            .With(this);
        showScenario = [Pop(SceneObject)];
        // The pause leaves the tick visible for 0.6 seconds before the card fades.
        // priorityHideScenario has no such wait, since there the card merely makes room.
        hideScenario = [Pause(0.6f), Fade(SceneObject, 0), Hide(SceneObject)];
        completedScenario = [Sound(SoundFxType.TimeBaseBonusMilestoneReached), Hide(goalTrackerText), Pop(tick)];
        priorityShowScenario = [Pop(SceneObject)];
        priorityHideScenario = [Hide(SceneObject)];
    }

    public bool IsCompleted { get; private set; }

    /// <summary>Whoever creates the counters gives these the same size in all of them.</summary>
    public LocalizedText Words => goalTrackerText;

    /// <summary>
    /// Also true for a target of 0, so such a card gets its tick at once.
    /// </summary>
    private bool HasAll => _currentGoalProgress >= _goalTarget;

    public void Initialize(HoleGameGoalBlockerGroupData group)
    {
        _blockerType = group.BlockerType;
        _blockerGroupId = group.BlockerGroupId;
        _goalTarget = group.BlockerGoalAmount;
        goalTrackerImage.Sprite = group.BlockerTargetSprite;
        // Needs _goalTarget, which caps the count, so the target must be set first.
        ShowProgress(group.GoalProgress);
        showScenario.ExecuteSafe();
        // A resumed level can bring a group that is already full. It gets its tick here, but
        // IsCompleted stays false until its opening is shown.
        if (HasAll)
            completedScenario.ExecuteSafe();
        // This signal is keyed by blocker type, so OnProgress compares just the group id. The
        // completed signal has no key, so its handler compares both.
        Listen<GoalBlockerProgressSignal>(OnProgress, _blockerType);
        Listen<GoalBlockerProgressCompletedSignal>(OnCompleted);
    }

    /// <summary>Only a few trackers are shown at once; the others wait, hidden.</summary>
    public void UpdateTrackerView(bool active)
    {
        // A completed card is left alone: its own hideScenario takes it away, and hiding it here
        // would cut off the pause and the fade.
        if (!active && !IsCompleted)
            priorityHideScenario.ExecuteSafe();
        // A card that is already visible returns here, so it doesn't pop again at each update.
        if (!active || SceneObject.ActiveInHierarchy)
            return;
        priorityShowScenario.ExecuteSafe();
        // The group may have filled up while the card was hidden, so the tick is played again.
        if (HasAll)
            completedScenario.ExecuteSafe();
    }

    /// <summary>
    /// Sorts by target, smallest first: 5 comes before 12. Two different cards with the same target
    /// compare as equal.
    /// </summary>
    public int CompareTo(HoleGameGoalBlockerTrackerView? other) => other == null ? 1 : _goalTarget.CompareTo(other._goalTarget);

    private void ShowProgress(int progress)
    {
        // The group goes on counting past its target, so the card caps the number: 12 of 10
        // becomes 10.
        _currentGoalProgress = Math.Min(progress, _goalTarget);
        goalTrackerText.SetNonLocalizedText(string.Format(HoleGameGoalBlockerIndicatorView.GoalTrackerFormat, _currentGoalProgress, _goalTarget));
    }

    private void OnProgress(GoalBlockerProgressPayload news)
    {
        if (news.BlockerGroupId == _blockerGroupId)
            ShowProgress(news.NewProgress);
    }

    private void OnCompleted(HoleGameBlockerType blockerType, int blockerGroupId)
    {
        if ((blockerType, blockerGroupId) != (_blockerType, _blockerGroupId))
            return;
        SignalBus.Get<GoalBlockerProgressSignal>().Unsubscribe(_blockerType, OnProgress);
        // Removes an earlier subscription first, so a repeated completed signal can't leave two
        // handlers.
        SignalBus.Get<GoalBlockerShowCompletedAnimationSignal>().Unsubscribe(OnCompletedShown);
        Listen<GoalBlockerShowCompletedAnimationSignal>(OnCompletedShown);
        completedScenario.ExecuteSafe();
    }

    private void OnCompletedShown(HoleGameBlockerType blockerType, int blockerGroupId)
    {
        if ((blockerType, blockerGroupId) != (_blockerType, _blockerGroupId))
            return;
        SignalBus.Get<GoalBlockerShowCompletedAnimationSignal>().Unsubscribe(OnCompletedShown);
        IsCompleted = true;
        // IsCompleted is set even for a hidden card, but there is nothing to fade, so no signal is
        // sent.
        if (!SceneObject.ActiveInHierarchy)
            return;
        SignalBus.Get<GoalBlockerTrackerShowHideScenarioSignal>().Invoke();
        hideScenario.ExecuteSafe();
    }
}
