/*
 * Shows a competition in the lobby: the picture of its round, the player's rank, how it ended and
 * the animations for new points and streaks. Initialize or UpdateData supplies Data, from which
 * nearly everything else is derived. When the icon is enabled, Appear waits for Data, draws rank
 * and status and then sends its signals. HandlePointsAccumulation runs the badge steps, and
 * ShowProgress runs the multiplier bar. Animations and waits are tied to Token, so they end with
 * the icon.
 */
using Nelvora.Engine.Views;
using Nelvora.Game.Lobby.Icons;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.GenericProgress.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>The lobby's icon that opens a competition. Points won since the last visit fly to it, and then it shows the player's new rank.</summary>
public class TournamentIconView : LobbyIcon
{
    private const string Claim = "Claim", Finished = "Finished";

    private readonly LocalizedText _rankText = TileRank();
    private readonly SceneObject _rank, _loaderAsset;
    private readonly SceneObject[] _iconsPerRound;
    private readonly GenericProgressViewController _multiplierViewController;
    private readonly TournamentBadgeViewController _steps;
    private ILogger _logger = null!;
    /// <summary>
    /// The user state for which the prize was claimed. Call stays empty as long as Data holds an
    /// equal state, and speaks again when a different one arrives.
    /// </summary>
    private LeaderboardUserStateData? _paid;

    /// <param name="name">The name that distinguishes icons.</param>
    /// <param name="title">The title for the player.</param>
    /// <param name="icons">One for each round.</param>
    protected TournamentIconView(string name, string title, params string[] icons)
        : this([.. icons.Select(static icon => TileIcon(icon).SceneObject)], title) =>
        SceneObject.Name = name;

    private TournamentIconView(SceneObject[] icons, string title) : base(Group(TilePicture, TilePicture, icons), title)
    {
        _iconsPerRound = icons;
        var (bar, burst, gain) = (new TournamentBadgeMultiplierBarComponent(), Sparkles(160), AddGain("trophy"));
        var sparkles = Group(0, 0).At(0, 0);
        sparkles.Add(burst);
        bar.Transform.LocalScale = new(0.7f);
        // The text's parent is used, so that whatever surrounds the number appears and disappears
        // with it.
        _rank = _rankText.SceneObject.Parent!.At(-54, 75).Off();
        _loaderAsset = Icon("hourglass", 80).At(0, 24).SceneObject.Off();
        _loaderAsset.Add(new Floating(height: 0, seconds: 1.6f, swing: 60));
        foreach (var part in (SceneObject[])[_rank, bar.At(0, 0).SceneObject, _loaderAsset, sparkles])
            Tile.Add(part);
        _multiplierViewController = new() { barComponent = bar };
        // The first scenario shows the rank, the second hides it, and the third shows it with a
        // pulse. The status step calls the virtual method, so a subclass's override runs here too.
        _steps = new(
            new(_rankText, [Steps.Show(_rank)], [Steps.Hide(_rank)], [Steps.Show(_rank), Pulse(_rank, 2.2f, 0.5f), Pause(1)]),
            new(HandleTournamentStatusBadgeIndicator),
            new(gain.Amount, [Call(burst.Play), Call(gain.Show)]));
        _steps.Init();
    }

    protected TournamentBadgeViewData? Data { get; private set; }

    /// <summary>Points are on their way: until they have come, the old rank stands.</summary>
    public bool IsGathering { get; set; }

    protected override string Call => Data is not { } data || (_paid != null && _paid == data.CurrentUserStateData) ? "" : HowItEnded(data);

    /// <summary>A cup begins for the player with the first points.</summary>
    protected override bool ShowsTime =>
        base.ShowsTime
        && Data is not { EventType: TournamentLiveOpConst.Tournament, CurrentUserStateData.Status: LeaderboardUserStatus.PreEnroll };

    [Template("TournamentIcon")]
    public static TournamentIconView OfTournament() => new("TournamentIcon", "Star Cup", "trophy", "trophy", "trophy");

    [Template("RaceIcon")]
    public static TournamentIconView OfRace() => new("RaceIcon", "Meadow Dash", "flag", "flag", "flag");

    /// <summary>
    /// The logger is null until this has run, and ShowProgress needs it to report a failure.
    /// </summary>
    [Inject]
    public void Inject(ILogger logger) => _logger = logger;

    public override void Initialize(IIconData data)
    {
        // Data of another type becomes null, which the rest of the class treats as having no
        // content. It is set before the base method runs, because Call and ShowsTime read it.
        Data = data as TournamentBadgeViewData;
        if (Data?.GenericProgressViewData != null)
            _multiplierViewController.Init();
        base.Initialize(data);
    }

    /// <summary>
    /// Only replaces the data; the rank and the round stay as drawn until HandleBadgeRankIndicator
    /// runs.
    /// </summary>
    public void UpdateData(IIconData data) => Data = data as TournamentBadgeViewData;
    public override void OnClickOnline() => SignalBus.Get<TournamentBadgeClickedSignal>().Invoke(IconData?.Id ?? "");

    public virtual void HandleBadgeRankIndicator()
    {
        // While points are on their way the rank stays untouched, but the picture of the round is
        // still updated.
        if (!IsGathering)
        {
            // A missing rank compares as false, so the plate is hidden for it just as for 0.
            _rank.Active = Data?.CurrentUserStateData?.Rank >= 1;
            _rankText.SetNonLocalizedText($"{Data?.CurrentRank}");
        }
        // Rounds count from 1 and pictures from 0; without a user state the first round is shown.
        ShowRound((Data?.CurrentUserStateData?.Round ?? 1) - 1);
    }

    /// <summary>
    /// Runs when the icon appears and as a step of the points animation, so the signal can be sent
    /// more than once for the same competition.
    /// </summary>
    public virtual void HandleTournamentStatusBadgeIndicator()
    {
        if (Data is not { } data)
            return;
        ShowHideToggleIconLoader(false);
        if (Call == Finished)
            SignalBus.Get<TournamentIconFinishedStatusDisplayedSignal>().Invoke(data.Id);
    }

    public void ShowHideToggleIconLoader(bool isShouldShowLoader) => _loaderAsset.Active = isShouldShowLoader;

    /// <summary>The player has claimed the prize. Until the backend sends more, nothing is left to do.</summary>
    public void BadgeResetStatus()
    {
        // Storing the current state is what empties Call.
        _paid = Data?.CurrentUserStateData;
        _rank.Active = false;
    }

    public virtual async Task HandlePointsAccumulation(long totalAccumulatedPoints)
    {
        if (Data is not { } data)
            return;
        // The score and the rank are stored before the animation, so they count as seen even if it
        // is cancelled. Without new points, only this storing happens. A cancellation passes on to
        // the caller, unlike in ShowProgress.
        data.TournamentLiveOpModel.UpdateLastSeenScore(data.TournamentLiveOpModel.LastSeenScore + totalAccumulatedPoints);
        data.TournamentLiveOpModel.UpdateLastBadgeRank(data.CurrentRank);
        if (totalAccumulatedPoints > 0)
            await _steps.ShowProgress(data.Steps, Token);
    }

    public async Task ShowProgress(GenericProgressViewData viewData, TournamentBadgeAccumulationViewData tournamentBadgeAccumulationViewData)
    {
        if (!CanShowProgress(viewData, tournamentBadgeAccumulationViewData))
            return;
        // An animation that fails is logged and goes no further, so the caller can continue as if
        // it had been shown.
        try
        {
            _multiplierViewController.Init();
            await _multiplierViewController.ShowProgress(viewData.ProgressSteps, Token);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            _logger.Error($"Failed to ShowProgress in icon, ID : {Data?.Id}, Error : {error}", GenericProgressConst.GPE);
        }
        catch (OperationCanceledException)
        {
            // The lobby has gone.
        }
    }

    /// <summary>
    /// A tournament needs a streak that has grown since it was last seen, or one at the last
    /// mission. With 1 seen and 2 reached it may show; with 2 seen and 2 reached, only if 2 is the
    /// last. A state never seen counts as 0. A race needs new points, and without Data the answer
    /// is false.
    /// </summary>
    public bool CanShowProgress(GenericProgressViewData? viewData, TournamentBadgeAccumulationViewData tournamentBadgeAccumulationViewData) =>
        Data?.EventType switch
        {
            TournamentLiveOpConst.Tournament =>
                ((Data.TournamentLiveOpModel.LastSeenStreakState?.MissionIndex ?? 0) < Data.CurrentStreakMissionIndex
                    || Data.CurrentStreakMissionIndex == Data.LastStreakMissionIndex)
                && viewData != null
                && _multiplierViewController.CanShowProgress(viewData.ProgressSteps),
            TournamentLiveOpConst.Race => tournamentBadgeAccumulationViewData.totalAccumulatedPoints > 0,
            TournamentLiveOpConst.StreakQuest => true,
            _ => false,
        };

    /// <summary>
    /// Not awaited, since the method returns nothing; Appear handles cancellation itself.
    /// </summary>
    protected override void OnEnable() => Appear().Forget();

    private async Task Appear()
    {
        try
        {
            // The icon can be enabled before Initialize has given it content, so it waits here
            // until Data is set or the token is cancelled.
            if (Data == null)
                await Wait.Until(() => Data != null, Token);
            HandleBadgeRankIndicator();
            HandleTournamentStatusBadgeIndicator();
            SignalBus.Get<TournamentAnalyticTriggerSignal>().Invoke(new(Data!.Id, TournamentAnalyticTriggerType.BadgeAppeared, ""));
            SignalBus.Get<TournamentIconViewEnableSignal>().Invoke(Data.ViewData.Id);
        }
        catch (OperationCanceledException)
        {
            // The icon was removed before its content was known.
        }
    }

    /// <summary>
    /// Returns an empty text while the competition is open, then Claim or Finished.
    /// HandleTournamentStatusBadgeIndicator compares the result with Finished to decide on its
    /// signal.
    /// </summary>
    private static string HowItEnded(TournamentBadgeViewData data)
    {
        var (user, round) = (data.CurrentUserStateData, data.RoundConfigData);
        // This player never entered a leaderboard, so there is no result to wait for, and the time
        // left isn't checked.
        if (data.TournamentLiveOpData?.Status == LiveOpConst.CompensationPeriod && user?.Status == LeaderboardUserStatus.BeforeLb)
            return Finished;
        // As long as the final result is unknown, other players may have overtaken this one.
        if (user?.IsFinal != true && (data.ViewData.TimeLeft.Value > TimeSpan.Zero || data.TournamentLiveOpData?.Status == LiveOpConst.Active))
            return "";
        // Most races only pay players who have reached the finish, no matter how far ahead others were.
        var mayBePaid = user?.IsWinner == true || data.TournamentLiveOpData?.MayPayAnyPlace == true;
        // A prize needs a rank of at least 1 and either compensation rewards or a reward for that
        // place. With three round rewards, rank 3 can claim and rank 4 reads Finished. A missing
        // round offers neither.
        return mayBePaid && user?.Rank >= 1 && (round?.CompensationRewards is { Rewards.Count: > 0 } || round?.RoundRewards?.Count >= user.Rank)
            ? Claim : Finished;
    }

    private void ShowRound(int index)
    {
        // A round beyond the pictures keeps the last one: with three pictures, round 5 gives index
        // 4, which becomes 2. At least one picture is needed, since Clamp throws when its upper
        // limit is below 0.
        index = Math.Clamp(index, 0, _iconsPerRound.Length - 1);
        for (var i = 0; i < _iconsPerRound.Length; i++)
            _iconsPerRound[i].Active = i == index;
    }
}
