/*
 * Runs a scrolling mission track: ShowIdleProgress sets up the state and the first view, then
 * ShowProgress plays the player's movement mission by mission while the track scrolls to its end.
 * Items ask for their data through a callback, and the answers are kept by mission index, so a
 * place that is reused shows the current state. ShowIdleProgress has to run before ShowProgress,
 * which relies on its missions and start index. Input is locked during these movements and
 * released even if they are cancelled.
 */
using Nelvora.Engine.Motion;
using Quillfen.Nelvora.Tooltip.Runtime.Signals;
using Quillfen.ScenarioEditor;

namespace Quillfen.Nelvora.GenericProgress.Runtime;

/// <summary>How a track scrolls. Times are in seconds; up is to later missions.</summary>
public sealed record GenericProgressScrollParameters
{
    /// <summary>
    /// The time for the whole way back to the first mission, however many there are; JumpTime is
    /// multiplied by the number of parts.
    /// </summary>
    public float FtueJumpTime { get; init; }

    /// <summary>The time for each mission on the way.</summary>
    public float JumpTime { get; init; }
    /// <summary>
    /// The wait before the track scrolls to later missions. The bars don't wait for it.
    /// </summary>
    public float JumpDelayUp { get; init; }
    public float JumpDelayDown { get; init; }
    public float DelayTooltipOpen { get; init; }
    public float DelayTooltipClose { get; init; }
    public Ease FtueTweenType { get; init; } = Ease.Linear;
    public Ease UpTweenType { get; init; } = Ease.Linear;
    public Ease DownTweenType { get; init; } = Ease.Linear;
}

/// <summary>A scrolling track with a place for each mission. It follows the figure that moves on it.</summary>
public sealed class GenericProgressScrollBarComponent(GenericProgressScrollComponentBase scrollComponent) : GenericProgressBarComponent
{
    private readonly Listeners _signals = new();
    /// <summary>
    /// One object for each mission, made when first asked for. Places and reward components hold
    /// the same objects, so a change made here reaches them.
    /// </summary>
    private Dictionary<int, GenericProgressScrollItemData> _scrollItemsData = [];
    private GenericProgressIdleMissionBarComponentData _idleMissionBarData = new(0, 0);
    private List<GenericProgressMission> _missions = [];
    private List<int> _unclaimedMissions = [];

    /// <summary>The missions with unclaimed rewards, if the rewards from the backend have changed since the view was opened.</summary>
    private List<int>? _overrideUnclaimedMissions;
    private int _startIndex;
    private string _eventId = "";

    public ScenarioBase? showScenario { get; init; }
    public ScenarioBase? showFtueScenario { get; init; }
    public GenericProgressScrollParameters parameters { get; init; } = new();
    public GenericProgressRewardContainersPool? containersPool { get; init; }

    /// <summary>Can't be touched while the track moves by itself.</summary>
    public CanvasGroup? graphicRaycaster { get; init; }

    /// <summary>Inactive during the first appearance.</summary>
    public List<Component> firstAppearanceComponents { get; init; } = [];

    /// <summary>
    /// Once a signal has brought a list, it outranks those passed to ShowIdleProgress and
    /// ShowProgress.
    /// </summary>
    private List<int> UnclaimedMissions => _overrideUnclaimedMissions ?? _unclaimedMissions;

    public override async Task ShowIdleProgress(GenericProgressIdleBarComponentData data)
    {
        // This and the fields below are set before Initialize, which can ask for item data at
        // once, as the character does. An old dictionary would answer with data from the previous
        // showing.
        _scrollItemsData = [];
        _missions = data.Config.Missions ?? [];
        _unclaimedMissions = data.UnclaimedMissions;
        _idleMissionBarData = data.IdleMissionBarComponentData;
        _eventId = data.EventId;
        // The reveal starts at the last mission, so 10 missions give index 9; otherwise the view
        // starts at the current one.
        _startIndex = data.RewardRevealAnimation ? _missions.Count - 1 : _idleMissionBarData.MissionIndex;
        scrollComponent.Initialize(_missions.Count, _idleMissionBarData.MissionIndex, _startIndex, OnInitializeItemData);
        // Ends the earlier subscription, so that showing the track again doesn't handle each
        // signal twice.
        _signals.End();
        _signals.Listen<GenericProgressUnclaimedMissionsChangeSignal>(OnUnclaimedMissionsChange);
        await showScenario.ExecuteCommandsSafe();
        ThrowIfCancellationRequested();
        if (data.RewardRevealAnimation)
            await ShowRewardRevealAnimation();
    }

    public override async Task ShowProgress(GenericProgressBarComponentData data)
    {
        _unclaimedMissions = data.UnclaimedMissions;
        // Without parts there is nowhere to go, and the method leaves before input is locked.
        if (data.ProgressMissions is not [.., { EndIndex: var target }])
            return;
        SetScrollActive(false);
        try
        {
            // Not awaited, so the track scrolls while the bars fill. With a JumpTime of 0.5 and 3
            // parts it takes 1.5 seconds, after the delay.
            if (target != _startIndex)
                JumpTo(target, parameters.JumpTime * data.ProgressMissions.Count, up: _startIndex < target).Forget();
            foreach (var part in data.ProgressMissions)
            {
                if (GenericProgressUtility.GetMission(data.Config, part.MissionIndex) is { } mission)
                    await ShowProgress(part, mission);
            }
        }
        finally
        {
            SetScrollActive(true);
        }
    }

    /// <summary>Goes from the last mission, where the largest reward waits, to the first.</summary>
    public async Task ShowRewardRevealAnimation()
    {
        SetScrollActive(false);
        try
        {
            await Wait.Seconds(parameters.DelayTooltipOpen);
            ThrowIfCancellationRequested();
            scrollComponent.ShowRewardRevealAnimation();
            await Wait.Seconds(parameters.DelayTooltipClose);
            // Sent before the cancellation check, so that the check can't leave the tooltip open.
            SignalBus.Get<CloseTooltipSignal>().Invoke();
            ThrowIfCancellationRequested();
            await showFtueScenario.ExecuteCommandsSafe();
            ThrowIfCancellationRequested();
            await scrollComponent.JumpTo(0, parameters.FtueJumpTime, parameters.FtueTweenType);
        }
        finally
        {
            SetScrollActive(true);
        }
    }

    protected override void OnDestroy() => _signals.End();

    private void OnInitializeItemData(IGenericProgressScrollItem item, int index)
    {
        (item as GenericProgressScrollItem)?.InitializePool(containersPool);
        // Comes after the pool is set, because updating a place may take a container from it.
        // Items of other types, such as the character's, get only the data.
        item.UpdateData(GetItemData(index));
    }

    private GenericProgressScrollItemData GetItemData(int index) => _scrollItemsData.TryGetValue(index, out var known)
        ? known
        : _scrollItemsData[index] = GenericProgressUtility.GenerateScrollItemData(
            index, _idleMissionBarData.CurrentAmount, _missions, UnclaimedMissions, _eventId);

    /// <summary>The animation of a completed mission goes on while the next mission's bar fills.</summary>
    private async Task ShowProgress(GenericProgressMissionBarComponentData part, GenericProgressMission mission)
    {
        ThrowIfCancellationRequested();
        // Starts along with the bar, whereas the completed look has to wait until the bar has
        // filled.
        HandleUncompletedMission(part, mission);
        await scrollComponent.ShowProgress(part, mission);
        ThrowIfCancellationRequested();
        HandleCompletedMission(part, mission);
        // Cancellation throws before this point, so the data changes only for parts whose bar has
        // played to its end.
        UpdateItemData(part, mission);
    }

    private void HandleUncompletedMission(GenericProgressMissionBarComponentData part, GenericProgressMission mission)
    {
        if (GenericProgressUtility.IsUncompletedMission(part, mission))
            scrollComponent.ShowUncompletedMission(part, mission).Forget();
    }

    private void HandleCompletedMission(GenericProgressMissionBarComponentData part, GenericProgressMission mission)
    {
        if (GenericProgressUtility.IsCompletedMission(part, mission))
            scrollComponent.ShowCompleteMission(part, mission).Forget();
    }

    private void UpdateItemData(GenericProgressMissionBarComponentData part, GenericProgressMission mission)
    {
        var data = GetItemData(mission.MissionIndex);
        data.Progress = part.ToPoint;
        data.IsCompleted = GenericProgressUtility.IsCompletedMission(part, mission);
    }

    private async Task JumpTo(int index, float seconds, bool up)
    {
        await Wait.Seconds(up ? parameters.JumpDelayUp : parameters.JumpDelayDown);
        await scrollComponent.JumpTo(index, seconds, up ? parameters.UpTweenType : parameters.DownTweenType);
    }

    /// <summary>
    /// ShowProgress uses this too, so firstAppearanceComponents are also disabled while progress
    /// plays, not just during the reveal.
    /// </summary>
    private void SetScrollActive(bool active)
    {
        graphicRaycaster?.Interactable = active;
        foreach (var component in firstAppearanceComponents)
            component.Enabled = active;
    }

    private void OnUnclaimedMissionsChange(string eventId, List<int>? missions)
    {
        if (missions == null || eventId != _eventId)
            return;
        _overrideUnclaimedMissions = missions;
        // Changes only data already made; missions asked for later take their state from the new
        // list. Missions not on the list keep their IsClaimed, and nothing is redrawn here.
        foreach (var mission in missions)
        {
            if (_scrollItemsData.TryGetValue(mission, out var data))
                data.IsClaimed = false;
        }
    }
}
