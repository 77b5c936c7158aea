/*
 * Shows the progress bar above the track and takes it through a list of missions, one item at a
 * time. ShowProgress writes the item's number on the badge, fills the bar, celebrates a mission
 * that is full and then chooses the caption. ShowProgressInstantly goes straight to the new points
 * of a single item, without sound, celebration or event. Both use ShowReward and ShowFinished, so
 * badge and caption follow the same rules either way. When a full mission belongs to the vault,
 * TriggerVaultAnimation hands the badge to its listeners.
 */
using Nelvora.Game.Presentation.ProgressBars;
using Nelvora.Game.Presentation.Sounds;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.NelvoPassV2.Runtime;

/// <summary>What the bar shows of one mission. Points are counted from the start of the mission.</summary>
/// <param name="RewardText">The number beside the bar: the mission's, or the coins that it adds to the vault.</param>
/// <param name="IsLastMission">True if no other mission follows.</param>
public sealed record NelvoPassProgressBarItem(
    int OldPoints, int NewPoints, int TargetPoints, bool IsBonusMission, int RewardText, bool IsLastMission = false)
{
    /// <summary>
    /// A target of zero never counts as full, although 0 of 0 would match, so a mission without
    /// points can't bring up the finished caption.
    /// </summary>
    public bool IsFull => TargetPoints > 0 && NewPoints == TargetPoints;
}

/// <summary>The bar above the track, on its way to the next step.</summary>
public sealed class NelvoPassProgressBarController : Component
{
    private const float _regularDurationProgressBar = 0.9f, _fastDurationProgressBar = 0.55f, LongestSeconds = 3;
    /// <summary>
    /// StopAllSounds goes through this list, so a sound added to a scenario in the constructor has
    /// to be added here too, or it plays on.
    /// </summary>
    private static readonly SoundFxType[] _sounds = [SoundFxType.NewNelvoPassMissionProgress, SoundFxType.NewNelvoPassMissionCompleted];
    private const int ProgressBarLastFrameDelayMilliseconds = 40;

    private readonly ProgressBarComponent _progress;
    private readonly SceneObject _badge;
    private readonly LocalizedText _mission, _coins, _progressText, _finishedText;
    private readonly ScenarioBase _movesScenario, _missionCompleteScenario, _lastMissionFinishedScenario;

    public NelvoPassProgressBarController()
    {
        Group(760, 120,
            CountingBar(620, 76, out _progress, Green).At(0, 0),
            Icon("shell", 124).At(-316, 0),
            _badge = Group(112, 112, (_mission = Tag("", 108, Orange, 108)).At(0, 0), (_coins = Tag("", 190, Pink, 84)).At(30, 0)).At(316, 0),
            _progressText = Label("Every level you win brings shells", Words.On(Violet), 960).At(0, -92),
            _finishedText = Tag("Finished!", 320, Green, 72).At(0, -96).Off()).With(this);
        var sparkles = Sparkles(160);
        _badge.Add(sparkles);
        _movesScenario = [Sound(SoundFxType.NewNelvoPassMissionProgress)];
        _missionCompleteScenario = [Sound(SoundFxType.NewNelvoPassMissionCompleted), Pulse(_badge, 1.35f)];
        _lastMissionFinishedScenario = [Haptic(), Call(sparkles.Play)];
    }

    /// <summary>A mission of the vault is full. Its coins stand here.</summary>
    public event Action<SceneObject>? TriggerVaultAnimation;

    /// <summary>Fills one after the other. Several pass faster, and a short distance takes less time.</summary>
    public async Task ShowProgress(List<NelvoPassProgressBarItem> progressItems, CancellationToken token)
    {
        _progress.useConstantTime = progressItems.Count < 2;
        // One item or none takes the fixed 0.9 seconds, so the count is at least two where it
        // divides. Several items share 3 seconds, with at most 0.55 for each: five stay at 0.55
        // because 3 / 5 is 0.6, while ten get 0.3.
        var seconds = _progress.useConstantTime
            ? _regularDurationProgressBar
            : MathF.Min(_fastDurationProgressBar, LongestSeconds / progressItems.Count);
        _progress.OverrideDuration(seconds, seconds);
        foreach (var (place, item) in progressItems.Index())
        {
            // Comes before the check of the target, so an item without points still changes the
            // badge but leaves bar and caption as they were.
            ShowReward(item);
            if (item.TargetPoints == 0)
                continue;
            _movesScenario.ExecuteSafe();
            // Cancelling the token makes this wait throw, which skips the celebration and the
            // remaining items. It ends only the wait, not the bar's own movement.
            await _progress.ShowProgressAsync(item.OldPoints, item.NewPoints, 0, item.TargetPoints).WaitAsync(token);
            if (item.IsFull)
                Celebrate(item, isLastOfSeveral: place == progressItems.Count - 2);
            // The filled bar stays for 0.04 seconds before the next item or the finished caption
            // takes over.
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

    public void StopAllSounds()
    {
        foreach (var sound in _sounds)
            SoundManager.Instance?.StopSoundFx(sound);
    }

    private void Celebrate(NelvoPassProgressBarItem item, bool isLastOfSeveral)
    {
        _missionCompleteScenario.ExecuteSafe();
        if (isLastOfSeveral)
            _lastMissionFinishedScenario.ExecuteSafe();
        // Listeners are called while the badge still shows this mission's coins; the next item
        // overwrites the number.
        if (item.IsBonusMission)
            TriggerVaultAnimation?.Invoke(_badge);
    }

    private void ShowReward(NelvoPassProgressBarItem item)
    {
        _mission.Whole.Active = !item.IsBonusMission;
        _coins.Whole.Active = item.IsBonusMission;
        (item.IsBonusMission ? _coins : _mission).SetNonLocalizedText($"{item.RewardText}");
    }

    private void ShowFinished(NelvoPassProgressBarItem item)
    {
        // Both conditions count: a last mission at 3 of 5 points keeps the normal caption, and so
        // does a full one with others after it.
        var isFinished = item is { IsLastMission: true, IsFull: true };
        _progressText.Whole.Active = !isFinished;
        _finishedText.Whole.Active = isFinished;
    }
}
