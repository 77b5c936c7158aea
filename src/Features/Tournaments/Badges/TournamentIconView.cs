using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.LiveOps;
using Nelvora.Game.Lobby.Icons;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.GenericProgress.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;
using Wait = Nelvora.Engine.Hosting.Wait;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>An event's way into the lobby: how the player stands, the time that is left, and what has come together since he last looked.</summary>
public class TournamentIconView : IconView
{
    private const float Size = 160;

    private readonly LocalizedText? _rankText;
    private readonly TimerView? _timer;
    private readonly ScenarioBase? _activeRankScenario, _inactiveRankScenario, _hideTimerScenario, _showTimerScenario, _showStartScenario, _showFinishedScenario;
    private readonly ScenarioBase? _showClaimedScenario;
    private readonly SceneObject? _loaderAsset;
    private readonly SceneObject[] _backgroundsPerRound = [], _iconsPerRound = [];
    private readonly GenericProgressViewController? _multiplierViewController;
    private readonly TournamentBadgeViewController? _steps;
    private readonly IconPrizeView? _prize;
    private ILogger? _logger;

    /// <param name="name">To tell one from another.</param>
    /// <param name="title">For the player.</param>
    /// <param name="icons">One for each round.</param>
    /// <param name="hasStart">Whether who hasn't joined is invited, instead of being told the time.</param>
    protected TournamentIconView(string name, string title, string[] icons, bool hasStart)
    {
        Look[] looks = [Sky, Gold, Pink, Violet];
        var words = TileNote("");
        var scoreText = Label("", Number.At(54), 240);
        SceneObject timerNote, start, finished, claim, rank, score, mark, badge, sparkles;
        _iconsPerRound = [.. icons.Select(static icon => Icon(icon, 112).At(0, 8).SceneObject)];
        _backgroundsPerRound = [.. _iconsPerRound.Select((_, index) => Card(looks[index % looks.Length], Size, Size).At(0, 0))];
        var bar = new TournamentBadgeMultiplierBarComponent();
        var tile = Group(Size, Size, [
            .. _backgroundsPerRound, .. _iconsPerRound, TileName(title),
            Notes = BelowName(Group(Size, 50, timerNote = NotePlate(words), start = NotePlate(TileNote("Join")).Off(), finished = NotePlate(TileNote("Finished")).Off(), claim = NotePlate(TileNote("Claim")).Off())),
            rank = Card(Orange, 84, 66, (_rankText = Label("", Number.On(Orange).At(42), 76)).At(0, 2)).Corner(new(0, 1), -20, -22).Off(),
            badge = bar.At(0, 0), score = scoreText.Top(-60).Off(),
            mark = Badge("!").SceneObject.Parent!.At(66, 66), _loaderAsset = Icon("hourglass", 96).At(0, 10).SceneObject.Off(), sparkles = Group(0, 0).At(0, 0)]);
        var burst = Sparkles(160);
        sparkles.Add(burst);
        Pressable(tile, name, OnClick).SceneObject.With(this);
        _loaderAsset.Add(new Floating(height: 0, seconds: 1.6f, swing: 60));
        SceneObject.Add((_prize = new IconPrizeView(isOnTheLeft: true)).SceneObject);
        SceneObject.Add(new GenericBadgeIndicatorView(mark));
        _timer = SceneObject.Add(new TimerView(words, TimeFormatterKind.LegacyDurationFormatter));
        _multiplierViewController = new() { barComponent = bar };
        (_activeRankScenario, _inactiveRankScenario) = ([Steps.Show(rank)], [Steps.Hide(rank)]);
        (_showTimerScenario, _hideTimerScenario) = ([Only(timerNote)], [Steps.Hide(timerNote)]);
        _showStartScenario = hasStart ? [Only(start)] : null;
        (_showFinishedScenario, _showClaimedScenario) = ([Only(finished)], [Only(claim)]);
        _steps = new(
            new(_rankText, _activeRankScenario, _inactiveRankScenario, [Steps.Show(rank), Pulse(rank, 2.2f, 0.5f)]),
            new(HandleTournamentStatusBadgeIndicator),
            new(scoreText, [Pop(score), Call(burst.Play), Meanwhile(Move(score, y: 50, seconds: 0.6f)), Wait(0.5f), Fade(score, 0), Move(score, seconds: 0)]));
        _steps.Init();
        (_showScenario, _hideScenario) = ([Pop(SceneObject)], [Fade(SceneObject, 0)]);
    }

    protected TournamentIconView() { }

    protected TournamentBadgeViewData? Data { get; private set; }

    /// <summary>Points are on their way: until they have come, the old rank stands.</summary>
    public bool IsGathering { get; set; }

    /// <summary>Below the picture: the time, or what there is to do.</summary>
    protected SceneObject? Notes { get; }

    [Template("TournamentIcon")]
    public static TournamentIconView OfTournament() => new("TournamentIcon", "Cup", ["trophy", "trophy", "trophy"], hasStart: false);

    [Template("RaceIcon")]
    public static TournamentIconView OfRace() => new("RaceIcon", "Race", ["flag", "flag", "flag"], hasStart: true);

    [Inject]
    public void Inject(ILogger? logger = null) => _logger = logger;

    public override void Initialize(IIconData data)
    {
        Data = data as TournamentBadgeViewData;
        if (Data?.GenericProgressViewData != null)
            _multiplierViewController?.Init();
        _timer?.OnTimerFinished -= OnEventTimeFinished;
        _timer?.BindTimer(Data?.ViewData.TimeLeft);
        _timer?.OnTimerFinished += OnEventTimeFinished;
        // What the first of all wins.
        _prize?.Show(Data?.RoundConfigData?.RoundRewards?.Find(static reward => reward.Rank == 1)?.Rewards);
        base.Initialize(data);
    }

    public void UpdateData(IIconData data) => Data = data as TournamentBadgeViewData;
    public virtual void OnEventTimeFinished() { }
    public override void OnClickOnline() => SignalBus.Get<TournamentBadgeClickedSignal>().Invoke(IconData?.Id ?? "");

    public virtual void HandleBadgeRankIndicator()
    {
        var (user, isRanked) = (Data?.CurrentUserStateData, Data?.CurrentUserStateData?.Rank >= 1);
        if (!IsGathering)
            _rankText?.SetNonLocalizedText(isRanked ? $"{Data!.CurrentRank}" : "");
        ShowRound((user?.Round ?? 1) - 1);
        (isRanked ? _activeRankScenario : _inactiveRankScenario).ExecuteSafe();
    }

    public virtual void HandleTournamentStatusBadgeIndicator()
    {
        if (Data is not { } data)
            return;
        ShowHideToggleIconLoader(false);
        var (user, round) = (data.CurrentUserStateData, data.RoundConfigData);
        var hasReward = user?.Rank >= 1 && (round?.CompensationRewards is { Rewards.Count: > 0 } || round?.RoundRewards?.Count >= user.Rank);
        var isOver = user?.IsFinal == true || data.ViewData.TimeLeft.Value.TotalSeconds <= 0;
        if (data.TournamentLiveOpData?.Status == LiveOpConst.CompensationPeriod && user?.Status == LeaderboardUserStatus.BeforeLb)
            ShowFinished(data.Id);
        else if (isOver && hasReward)
            _showClaimedScenario.ExecuteSafe();
        else if (isOver)
            ShowFinished(data.Id);
        else if (user?.Status == LeaderboardUserStatus.PreEnroll && data.EventType == TournamentLiveOpConst.Tournament)
            _hideTimerScenario.ExecuteSafe();
        else if (user?.Status == LeaderboardUserStatus.PreEnroll && _showStartScenario != null)
            _showStartScenario.ExecuteSafe();
        else
            _showTimerScenario.ExecuteSafe();
    }

    public void ShowHideToggleIconLoader(bool isShouldShowLoader)
    {
        if (_loaderAsset == null)
            _logger?.Error("Cant show loader on the badge, the loader asset is null", TournamentLiveOpConst.Tag);
        else
            _loaderAsset.Active = isShouldShowLoader;
    }

    public void BadgeResetStatus()
    {
        _hideTimerScenario.ExecuteSafe();
        _inactiveRankScenario.ExecuteSafe();
        _showTimerScenario.ExecuteSafe();
    }

    public virtual async Task HandlePointsAccumulation(long totalAccumulatedPoints)
    {
        if (Data is not { } data)
            return;
        data.TournamentLiveOpModel.UpdateLastSeenScore(data.TournamentLiveOpModel.LastSeenScore + totalAccumulatedPoints);
        data.TournamentLiveOpModel.UpdateLastBadgeRank(data.CurrentRank);
        if (totalAccumulatedPoints > 0 && _steps != null)
            await _steps.ShowProgress(data.Steps, Token);
    }

    public async Task ShowProgress(GenericProgressViewData viewData, TournamentBadgeAccumulationViewData accumulation)
    {
        if (!CanShowProgress(viewData, accumulation) || _multiplierViewController == null)
            return;
        try
        {
            _multiplierViewController.Init();
            await _multiplierViewController.ShowProgress(viewData.ProgressSteps, Token);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            _logger?.Error($"Failed to ShowProgress in icon, ID : {Data?.Id}, Error : {error}", GenericProgressConst.GPE);
        }
        catch (OperationCanceledException)
        {
            // The lobby has gone.
        }
    }

    public bool CanShowProgress(GenericProgressViewData? viewData, TournamentBadgeAccumulationViewData accumulation) => Data?.EventType switch
    {
        TournamentLiveOpConst.Tournament =>
            ((Data.TournamentLiveOpModel.LastSeenStreakState?.MissionIndex ?? 0) < Data.CurrentStreakMissionIndex || Data.CurrentStreakMissionIndex == Data.LastStreakMissionIndex)
            && viewData != null && _multiplierViewController?.CanShowProgress(viewData.ProgressSteps) == true,
        TournamentLiveOpConst.Race => accumulation.totalAccumulatedPoints > 0,
        TournamentLiveOpConst.StreakQuest => true,
        _ => false,
    };

    protected override void OnEnable() => Appear().Forget();

    protected override void OnDestroy()
    {
        _timer?.UnBindTimer();
        _timer?.OnTimerFinished -= OnEventTimeFinished;
    }

    private async Task Appear()
    {
        try
        {
            if (Data == null)
                await Wait.Until(() => Data != null, Token);
            HandleBadgeRankIndicator();
            HandleTournamentStatusBadgeIndicator();
            SignalBus.Get<TournamentAnalyticTriggerSignal>().Invoke(new(Data!.Id, TournamentAnalyticTriggerType.BadgeAppeared, ""));
            SignalBus.Get<TournamentIconViewEnableSignal>().Invoke(Data.ViewData.Id);
        }
        catch (OperationCanceledException)
        {
            // It was taken away before it knew what to show.
        }
    }

    private void ShowFinished(string id)
    {
        _showFinishedScenario.ExecuteSafe();
        SignalBus.Get<TournamentIconFinishedStatusDisplayedSignal>().Invoke(id);
    }

    private void ShowRound(int index)
    {
        if (_backgroundsPerRound.Length == 0)
            return;
        index = Math.Clamp(index, 0, _backgroundsPerRound.Length - 1);
        for (var i = 0; i < _backgroundsPerRound.Length; i++)
            _backgroundsPerRound[i].Active = _iconsPerRound[i].Active = i == index;
    }
}
