using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.ProgressBars;
using Nelvora.Game.Presentation.Sounds;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;
using Wait = Nelvora.Engine.Hosting.Wait;

namespace Quillfen.Nelvora.NelvoPassV2.Runtime;

/// <summary>What the bar shows of one mission. Points are counted from the mission's start.</summary>
/// <param name="RewardText">Beside the bar: the mission's number, or the coins that it adds to the vault.</param>
/// <param name="IsLastMission">Nothing comes after it.</param>
public sealed record NelvoPassProgressBarItem(int OldPoints, int NewPoints, int TargetPoints, bool IsBonusMission, int RewardText, bool IsLastMission = false)
{
    public bool IsFull => TargetPoints > 0 && NewPoints == TargetPoints;
}

/// <summary>The bar above the track, on its way to the next step.</summary>
public sealed class NelvoPassProgressBarController : Component
{
    private const float _regularDurationProgressBar = 0.9f, _fastDurationProgressBar = 0.55f, LongestSeconds = 3;
    private const int ProgressBarLastFrameDelayMilliseconds = 40;

    private readonly ProgressBarComponent _progress;
    private readonly LocalizedText _mission, _coins, _finishedText;
    private readonly ScenarioBase _movesScenario, _missionCompleteScenario;

    public NelvoPassProgressBarController()
    {
        SceneObject badge;
        Group(760, 120,
            CountingBar(620, 76, out _progress, Green).At(0, 0),
            Icon("shell", 124).At(-316, 0),
            badge = Group(112, 112, (_mission = Tag("", 108, Orange, 108)).At(0, 0), (_coins = Tag("", 190, Pink, 84)).At(30, 0)).At(316, 0),
            _finishedText = Tag("Finished!", 280, Green, 64).At(0, -64).Off()).With(this);
        _movesScenario = [Sound(SoundFxType.NewNelvoPassMissionProgress)];
        _missionCompleteScenario = [Sound(SoundFxType.NewNelvoPassMissionCompleted), Pulse(badge, 1.35f)];
    }

    /// <summary>One after the other; several go by faster.</summary>
    public async Task ShowProgress(List<NelvoPassProgressBarItem> progressItems, CancellationToken token)
    {
        foreach (var item in progressItems)
        {
            ShowReward(item);
            if (item.TargetPoints == 0)
                continue;
            _movesScenario.ExecuteSafe();
            // A single move takes its time, however short it is.
            var seconds = progressItems.Count > 1
                ? MathF.Min(_fastDurationProgressBar, LongestSeconds / progressItems.Count)
                : _regularDurationProgressBar * item.TargetPoints / Math.Max(item.NewPoints - item.OldPoints, 1);
            _progress.OverrideDuration(seconds, seconds);
            await _progress.ShowProgressAsync(item.OldPoints, item.NewPoints, 0, item.TargetPoints).WaitAsync(token);
            if (item.IsFull)
                _missionCompleteScenario.ExecuteSafe();
            await Wait.Seconds(ProgressBarLastFrameDelayMilliseconds / 1000.0, token);
            ShowFinished(item);
        }
    }

    public void ShowProgressInstantly(NelvoPassProgressBarItem item)
    {
        ShowReward(item);
        _progress.SetProgress(item.NewPoints, 0, item.TargetPoints);
        ShowFinished(item);
    }

    private void ShowReward(NelvoPassProgressBarItem item)
    {
        (_mission.Whole.Active, _coins.Whole.Active) = (!item.IsBonusMission, item.IsBonusMission);
        (item.IsBonusMission ? _coins : _mission).SetNonLocalizedText(item.IsBonusMission ? $"+{item.RewardText}" : $"{item.RewardText}");
    }

    private void ShowFinished(NelvoPassProgressBarItem item) => _finishedText.Whole.Active = item is { IsLastMission: true, IsFull: true };
}
