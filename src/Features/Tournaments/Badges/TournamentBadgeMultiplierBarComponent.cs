/*
 * Draws the streak multiplier as cards that are hidden at rest, and prepares four animations over
 * them in the constructor. ShowProgress compares the first and last mission of the progress and
 * plays the start, middle or end animation; ShowIdleProgress plays the reminder. Both write the
 * texts first and then return the running animation, or a completed task if there is nothing to
 * show.
 */
using Quillfen.Nelvora.GenericProgress.Runtime;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>Shows on the icon how much more the next win counts because of the win streak.</summary>
public sealed class TournamentBadgeMultiplierBarComponent : GenericProgressBarComponent
{
    private const string Format = "x{0}";

    private readonly LocalizedText _leftMultiplierText, _rightMultiplierText, _currentMultiplierText, _targetMultiplierText;
    private readonly ScenarioBase _startTransitionStreakScenario, _middleTransitionStreakScenario,
        _endTransitionStreakScenario, _reminderTransitionStreakScenario;

    public TournamentBadgeMultiplierBarComponent()
    {
        // Assigned inside the nested expression below, because the scenarios need the same objects
        // that the cards are built from.
        SceneObject plate, left, right, current, target;
        Group(0, 0,
            plate = Card(Violet, 280, 96,
                left = (_leftMultiplierText = Label("", Number.At(46), 90)).Left(24),
                Icon("next", 44).At(0, 0),
                right = (_rightMultiplierText = Label("", Number.On(Orange).At(58), 100)).Right(20))
                    .At(0, 0)
                    .Off(),
            current = Card(Dark, 104, 90, (_currentMultiplierText = Label("", Number.At(46), 96)).At(0, 0)).At(0, 0).Off(),
            target = Card(Orange, 130, 110, (_targetMultiplierText = Label("", Number.On(Orange).At(62), 120)).At(0, 0)).At(0, 0).Off()).With(this);
        // Like the other three, this ends by hiding what it has popped up, so the next one starts
        // from an empty icon.
        _startTransitionStreakScenario = [Pop(plate), Pulse(left, 1.1f), Pulse(right, 1.5f), Pause(0.6f), Fade(plate, 0), Hide(plate)];
        _middleTransitionStreakScenario = [Pop(current, 0.2f), Pause(0.2f), Hide(current), Pop(target), Pause(0.5f), Fade(target, 0), Hide(target)];
        _endTransitionStreakScenario =
            [Pop(current, 0.2f), Pause(0.2f), Hide(current), Pop(target), Pulse(target, 1.4f), Pause(0.6f), Fade(target, 0), Hide(target)];
        _reminderTransitionStreakScenario = [Pop(target), Pause(0.6f), Fade(target, 0), Hide(target)];
    }

    public override Task ShowIdleProgress(GenericProgressIdleBarComponentData data)
    {
        var mission = GenericProgressUtility.GetMission(data.Config, data.IdleMissionBarComponentData.MissionIndex);
        // Only a player who was already at the last mission is reminded: with four missions, index
        // 3.
        if (mission == null || mission.MissionIndex != data.LastMissionIndex || mission.MissionIndex + 1 != data.Config.Missions!.Count)
            return Task.CompletedTask;
        Set(_targetMultiplierText, mission);
        return _reminderTransitionStreakScenario.ExecuteCommandsSafe();
    }

    public override Task ShowProgress(GenericProgressBarComponentData data)
    {
        // The pattern needs at least two missions, and the index must rise; otherwise nothing is
        // played.
        if (data.ProgressMissions is not [var first, .., var last]
            || first.MissionIndex >= last.MissionIndex
            || GenericProgressUtility.GetMission(data.Config, first.MissionIndex) is not { } from
            || GenericProgressUtility.GetMission(data.Config, last.MissionIndex) is not { } to)
            return Task.CompletedTask;
        // All four texts are set, since the plate uses left and right and the single cards use
        // current and target.
        Set(_leftMultiplierText, from);
        Set(_currentMultiplierText, from);
        Set(_rightMultiplierText, to);
        Set(_targetMultiplierText, to);
        // Starting at 0 is tested first. With four missions, 0 to 3 plays the start, 1 to 2 the
        // middle and 2 to 3 the end.
        return (from.MissionIndex == 0 ? _startTransitionStreakScenario
            : to.MissionIndex + 1 == data.Config.Missions!.Count ? _endTransitionStreakScenario
            : _middleTransitionStreakScenario).ExecuteCommandsSafe();
    }

    /// <summary>
    /// Keeps the text's key and changes only the format and its value, so a multiplier of 2 reads
    /// "x2".
    /// </summary>
    private static void Set(LocalizedText text, GenericProgressMission mission) =>
        text.SetLocalization(text.LocalizedKey, Format, mission.PointsMultiplier);
}
