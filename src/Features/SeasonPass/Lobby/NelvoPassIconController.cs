using Nelvora.Engine.Storage;
using Nelvora.Game.LiveOps;
using Nelvora.Game.Lobby.Icons;
using Newtonsoft.Json;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.NelvoPassV2.Data;

namespace Quillfen.Nelvora.NelvoPassV2.Runtime;

/// <summary>How far the player was within a mission.</summary>
public sealed record BadgeMissionData(int Index, int Goal, int Progress);

/// <summary>What the badge shows now, and what it showed last.</summary>
/// <param name="AccumulationPoints">Points won since then.</param>
/// <param name="HasNewRewards">True if a reward outside the vault was reached since then.</param>
public sealed record NelvoPassIconViewData(
    BadgeMissionData CurrentMission, BadgeMissionData PreviousMission, int AccumulationPoints, int UnclaimedRewards, bool HasNewRewards)
{
    public bool VisualisedAllRewards => CurrentMission == PreviousMission;
}

/// <summary>The passes that have a badge in the lobby.</summary>
public interface INelvoPassIconService
{
    List<NelvoPassIconController> IconControllers { get; }
}

public sealed class NelvoPassIconService : INelvoPassIconService
{
    public List<NelvoPassIconController> IconControllers { get; } = [];
}

/// <summary>The badge of one pass. What it showed last is stored, so that the player can see new points arrive.</summary>
public sealed class NelvoPassIconController(IIconService icons, INelvoPassIconService registry)
{
    private const string LastMissionData = "lastMission_";

    private NelvoPassRewardsController _rewards = null!;
    private EventIconData? _icon;
    private NelvoPassIconView? _view;

    /// <summary>The backend has asked for the pass: it is shown without a word.</summary>
    public bool BackendTriggerActivated { get; set; }
    public int Priority => Data.Priority ?? 0;

    private NelvoPassLiveOpData Data => _rewards.Data;
    private static Preferences Preferences => PlayerPrefs.Current;

    public void Initialize(NelvoPassRewardsController rewards) => _rewards = rewards;

    public async Task ShowIcon(IAsset badge)
    {
        _icon = new EventIconData(Data.EventId, Priority, Open);
        registry.IconControllers.Add(this);
        // The player sees points arrive that come from now on.
        Remember(CurrentMission());
        UpdateBadgeData();
        _view = await icons.ShowIcon(badge, _icon, IconContainerType.LobbyRight) as NelvoPassIconView;
        ReportAppearance();
    }

    public async Task HideIcon()
    {
        registry.IconControllers.Remove(this);
        if (_icon != null)
            await icons.HideIcon(Data.EventId, IconContainerType.LobbyRight);
    }

    public void UpdateTimer(long now) => _icon?.Count(now, Data.EndDate);

    /// <summary>Only the number of rewards changes at once. Points are shown in their turn.</summary>
    public void UpdateBadgeData()
    {
        if (_icon == null)
            return;
        var news = Describe();
        _icon.Details = news;
        _view?.ShowRewards(news.UnclaimedRewards);
    }

    /// <summary>The player comes from the pass: the badge shows the present mission.</summary>
    public void UpdateBadgeState()
    {
        UpdateBadgeData();
        if (_icon?.Details is NelvoPassIconViewData news && _view is { IsDestroyed: false } view)
            view.ShowAtOnce(news);
    }

    /// <summary>Called after a level.</summary>
    public async Task ShowLobbyAnimation()
    {
        if (_icon == null || _view is not { IsDestroyed: false } view)
            return;
        var news = Describe();
        _icon.Details = news;
        if (BackendTriggerActivated || news.VisualisedAllRewards)
            view.ShowAtOnce(news);
        else
            await view.ShowLobbyAnimation(news);
        if (BackendTriggerActivated)
            ReportAppearance();
        BackendTriggerActivated = false;
        Remember(news.CurrentMission);
    }

    internal NelvoPassIconViewData Describe()
    {
        var current = CurrentMission();
        // Another player on this device may have had more progress.
        var previous = Previous() is { } seen && (seen.Index, seen.Progress).CompareTo((current.Index, current.Progress)) < 0 ? seen : current;
        var newlyCompletedMissions = Data.Config.Missions.Skip(previous.Index).Take(current.Index - previous.Index).ToList();
        var points = newlyCompletedMissions.Count == 0
            ? current.Progress - previous.Progress
            : previous.Goal - previous.Progress
                + newlyCompletedMissions.Skip(1).Sum(static mission => mission.TargetPoint - mission.StartPoint) + current.Progress;
        return new NelvoPassIconViewData(
            current, previous, points, _rewards.GetUnclaimedRewards().Count, newlyCompletedMissions.Exists(static mission => !mission.IsBonusVault));
    }

    private void Open()
    {
        Remember(CurrentMission());
        SignalBus.Get<NelvoPassAnalyticsSignal>().Invoke(new(Data.EventId, NelvoPassAnalyticsType.BadgeClicked, "", "", ""));
        SignalBus.Get<NelvoPassShowMainPopupSignal>().Invoke(Data.EventId, NelvoPassLiveOpConst.BadgeClicked);
    }

    private void ReportAppearance() =>
        SignalBus.Get<NelvoPassAnalyticsSignal>().Invoke(new(Data.EventId, NelvoPassAnalyticsType.BadgeAppeared, "", "", ""));

    private BadgeMissionData CurrentMission() => NelvoPassUtils.MissionAt(Data, Data.State.MissionIndex) is { } mission
        ? new(Data.State.MissionIndex, mission.TargetPoint - mission.StartPoint, Data.State.CurrentAmount - mission.StartPoint) : new(0, 0, 0);

    private void Remember(BadgeMissionData mission) => Preferences.Set(LastMissionData + Data.EventId, JsonConvert.SerializeObject(mission));

    private BadgeMissionData? Previous()
    {
        try
        {
            return JsonConvert.DeserializeObject<BadgeMissionData>(Preferences.Get(LastMissionData + Data.EventId));
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
