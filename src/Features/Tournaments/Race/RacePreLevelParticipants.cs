/*
 * Builds the banner below the pre-level popup, which either invites the player into a race or
 * shows its runners. Show passes the standing to HandleLeaderboardEntries, which picks one of two
 * scenarios or hides the banner, and then rebuilds the row of runners and free places.
 * OnJoinClicked sends the enrolment signal, then shows the runners or fades the banner after a
 * delay. A force-join signal leads to OnNewParticipants, which fetches the standing again and goes
 * back through HandleLeaderboardEntries.
 */
using Nelvora.Engine.Views;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.PlayerUIPublicInfo;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>Below the popup before a level: an invitation into the race, or who runs in it.</summary>
public sealed class RacePreLevelParticipants : TournamentPreLevelView
{
    /// <summary>
    /// The delays are in seconds. Five wide runners with their gaps take 5 * 176 + 4 * 15 = 940 of
    /// the popup's width.
    /// </summary>
    private const float Height = 300, Margin = 26, Heading = 14, JoinWidth = 196, Gap = 4, WideGap = 15, WideRunner = 176,
        _minAnimationDelay = 0.1f, _maxAnimationDelay = 0.7f, _afterStartPressedDelay = 1;

    private readonly SceneObject _participantContainer, _duration;
    private readonly RewardsHolderView _activationRewards = new() { PictureSize = 54, HasAmountsBeside = true, _hideInfoIcon = true };
    private readonly LocalizedText descriptionText;
    private readonly ScenarioBase _showBannerScenario, _showStartRaceScenario, _showPlayerStartRaceScenario,
        _showPlayerStartRaceToIdleScenario, _showLeaderboardScenario, _hideAllScenario, _hideAllAnimatedScenario;
    private readonly List<ParticipantEntryView> _participants = [];
    private readonly List<SceneObject> _freePlaces = [];
    private ITournamentPreLevelProvider _tournamentPreLevelProvider = null!;
    private IPlayerUIPublicInfoService _player = null!;
    private TournamentLeaderboardViewData _tournamentLeaderboardViewData = new();
    private string _tournamentId = "";
    /// <summary>
    /// Spread changes it for the current layout, and CreateParticipants gives it to new runners.
    /// HasPoints is derived from it, so a new width can also change what Widen is told about
    /// points.
    /// </summary>
    private float _runnerWidth = ParticipantEntryView.WidthWithPicture;
    private bool _alreadySubscribed, _hasNewParticipants;

    [Template("RacePreLevel")]
    public RacePreLevelParticipants()
    {
        SceneObject invitation, join, banner;
        Group(PopupWidth, Height, banner = Panel(PopupWidth, Height,
            Row(14, Icon("flag", 52), Hugging(Label("Meadow Dash", Ink.At(50), 0), 420),
                _duration = Row(6, Icon("clock", 50), descriptionText = Hugging(Label("", Ink, 0), 160)))
                .Corner(Vector2.UnitY, Margin, Heading),
            _participantContainer = Row(Gap).Corner(Vector2.Zero, Margin, 16),
            invitation = Group(JoinWidth, Height,
                _activationRewards.Top(Heading), join = Button("Join", OnJoinClicked, Blue, JoinWidth, 146).Bottom(34)).Right(Margin)).At(0, 0).Off())
            .With(this);
        _showBannerScenario = [Pop(banner)];
        // Spread runs whenever the scenario plays, so it reaches the runners that exist at that
        // moment.
        _showStartRaceScenario = [Call(() => Spread(ParticipantEntryView.WidthWithPicture, Gap)), Fade(invitation, 1, 0)];
        _showLeaderboardScenario = [Hide(invitation), Call(() => Spread(WideRunner, WideGap))];
        _showPlayerStartRaceScenario = [Pulse(join), Fade(join, 0)];
        // The steps are the same as in the scenario above. The difference follows in
        // OnJoinClicked, which then shows the runners or fades the banner.
        _showPlayerStartRaceToIdleScenario = [Pulse(join), Fade(join, 0)];
        _hideAllScenario = [Hide(banner)];
        _hideAllAnimatedScenario = [Fade(banner, 0), Hide(banner)];
    }

    /// <summary>An invitation only shows who would run.</summary>
    private bool HasPoints => _runnerWidth > ParticipantEntryView.WidthWithPicture;
    /// <summary>
    /// A player with the status BeforeLb doesn't count as enrolled here, although they have joined.
    /// </summary>
    private bool _enrolled => _tournamentLeaderboardViewData.UserCurrentStatus is LeaderboardUserStatus.Started or LeaderboardUserStatus.Completed;
    /// <summary>
    /// Can't be true together with the condition below: this one needs a player who is neither
    /// enrolled nor joined by force, and that one needs either of the two. Both are false, for
    /// example, when a player who isn't enrolled has both toggles off.
    /// </summary>
    private bool _startRaceScenarioCondition =>
        !_enrolled && _tournamentLeaderboardViewData.PreLevelStartToggle && !_tournamentLeaderboardViewData.ForceJoinToggle;
    /// <summary>
    /// A forced join shows the runners even before the player is enrolled, and whatever
    /// PreLevelLeaderboardToggle says.
    /// </summary>
    private bool _showLeaderboardScenarioCondition =>
        (_enrolled && _tournamentLeaderboardViewData.PreLevelLeaderboardToggle) || _tournamentLeaderboardViewData.ForceJoinToggle;

    [Inject]
    public void Inject(IPlayerUIPublicInfoService player, ITournamentPreLevelProvider tournaments) =>
        (_player, _tournamentPreLevelProvider) = (player, tournaments);

    public override void Show(PreLevelProviderData tournament, ITournamentStanding standing)
    {
        if (standing is TournamentLeaderboardViewData data)
            HandleLeaderboardEntries(tournament.EventId, data);
    }

    public void HandleLeaderboardEntries(string tournamentId, TournamentLeaderboardViewData data)
    {
        // Without a board, nothing is changed, so the banner keeps its last state.
        if (data.TournamentViewData?.Board is not { } board)
            return;
        _tournamentId = tournamentId;
        _tournamentLeaderboardViewData = data;
        // OnNewParticipants calls this method again, so without the flag each refresh would add
        // another listener. The signal's data is ignored, because the handler asks the provider
        // for the standing.
        if (!_alreadySubscribed)
            Listen<TournamentForceJoinedSignal>((LeaderboardStateData _) => OnNewParticipants(), tournamentId);
        _alreadySubscribed = true;
        var items = data.CreateLeaderboardEntryModels(board, _player.CredentialsIsUpdated ? _player.PlayerUIInfoData : null);
        _activationRewards.SetRewards(data.ActivationRewards, default);
        // The event's own end may cut the last rounds short.
        _duration.Active = data.FixedDurationMinutes > 0 && data.ViewData.TimeLeft.Value.TotalMinutes >= data.FixedDurationMinutes;
        descriptionText.SetNonLocalizedText(new DurationFormatterFromMinute(false).Format(data.FixedDurationMinutes));
        if (!_startRaceScenarioCondition && !_showLeaderboardScenarioCondition)
        {
            _hideAllScenario.ExecuteSafe();
            return;
        }
        (_startRaceScenarioCondition ? _showStartRaceScenario : _showLeaderboardScenario).ExecuteSafe();
        // A refresh after a signal changes the banner in place, without popping it again.
        if (!_hasNewParticipants)
            _showBannerScenario.ExecuteSafe();
        // Has to come before the sorting, which goes by the ranks of these entries.
        data.PutPlayerLastBeforeTheFirstPoint(items, board.GetLeaderboardSize());
        // The highest rank number comes first, so ranks 1, 2 and 3 are added as 3, 2, 1, with the
        // free places after them.
        CreateParticipants([.. items.OrderByDescending(static entry => entry.rank)], board.GetLeaderboardSize());
    }

    public void OnJoinClicked()
    {
        if (_enrolled)
            return;
        SignalBus.Get<TournamentPopupSentEnroll>().Invoke(_tournamentId, "preLevelJoinedClicked");
        (_tournamentLeaderboardViewData.PreLevelLeaderboardToggle ? _showPlayerStartRaceScenario : _showPlayerStartRaceToIdleScenario).ExecuteSafe();
        // The toggle is read when the delay is over, so a standing that arrives in the meantime
        // decides what is shown.
        After(
            _afterStartPressedDelay,
            () => (_tournamentLeaderboardViewData.PreLevelLeaderboardToggle ? _showLeaderboardScenario : _hideAllAnimatedScenario).ExecuteSafe())
            .Forget();
        // If the board updates while open, OnNewParticipants starts this animation when the signal
        // comes. Otherwise that method returns early, and the animation has to start here.
        if (!_tournamentLeaderboardViewData.ShouldUpdateLeaderboardWhileOpen)
            AnimateParticipants();
        SignalBus.Get<TournamentAnalyticTriggerSignal>().Invoke(
            new(_tournamentId, TournamentAnalyticTriggerType.PreLevelBannerClicked, "pre_level_join"));
    }

    /// <summary>Without the invitation, the runners have all the width.</summary>
    private void Spread(float width, float gap)
    {
        // Must be set before the runners are widened, because HasPoints compares this field.
        _runnerWidth = width;
        _participantContainer.Get<LayoutGroup>()!.Gap = new Vector2(gap);
        _participants.ForEach(participant => participant.Widen(width, HasPoints));
        _freePlaces.ForEach(place => Placing.RectOf(place).SizeDelta = new Vector2(width, ParticipantEntryView.HeightWithPicture));
    }

    private void OnNewParticipants()
    {
        if (!_tournamentLeaderboardViewData.ShouldUpdateLeaderboardWhileOpen)
            return;
        // Without an active race, the runners already in the row are animated as they are.
        if (_tournamentPreLevelProvider.GetActiveEvents(TournamentLiveOpConst.Race)?.FirstOrDefault() is { } race)
        {
            _hasNewParticipants = true;
            // With any status but Started, the row is neither rebuilt nor animated.
            if (race.TournamentViewDataController.GetStanding(TournamentLiveOpConst.PreLevelStanding) is not TournamentLeaderboardViewData
                {
                    UserCurrentStatus: LeaderboardUserStatus.Started
                } data)
                return;
            HandleLeaderboardEntries(race.EventId, data);
        }
        AnimateParticipants();
    }

    private void CreateParticipants(List<LeaderboardEntryModel> items, int size)
    {
        // The whole row is built anew for each standing. The objects are destroyed before the
        // lists are cleared, as the lists are what leads to them here.
        foreach (var old in _participants)
            old.SceneObject.Destroy();
        _freePlaces.ForEach(static place => place.Destroy());
        _participants.Clear();
        _freePlaces.Clear();
        foreach (var item in items)
        {
            var participant = new ParticipantEntryView(item.isPlayer, hasPicture: true);
            _participantContainer.Add(participant.SceneObject);
            participant.SetViewData(item);
            participant.Widen(_runnerWidth, HasPoints);
            _participants.Add(participant);
        }
        Alike(_participants.Select(static participant => participant.PlayerName));
        // Free places stay empty. Otherwise the runners would move whenever another one joins.
        for (var place = items.Count; place < size; place++)
        {
            // With 3 runners and a size of 5, two places are added, and Spread resizes them along
            // with the runners.
            _freePlaces.Add(Group(_runnerWidth, ParticipantEntryView.HeightWithPicture));
            _participantContainer.Add(_freePlaces[^1]);
        }
    }

    /// <summary>Lets the runners appear one after the other.</summary>
    private void AnimateParticipants()
    {
        var delay = 0f;
        foreach (var participant in _participants)
        {
            if (participant.IsPlayer)
            {
                participant.PlayIdleOnScenario();
                continue;
            }
            participant.PlayIdleOffScenario();
            // The delay adds up over the runners. Each step is between 0.1 and 0.7 seconds, so the
            // second competitor appears after 0.2 to 1.4 seconds. The player is skipped above and
            // adds no delay.
            delay += _minAnimationDelay + Random.Shared.NextSingle() * (_maxAnimationDelay - _minAnimationDelay);
            After(delay, participant.PlayShowScenario).Forget();
        }
    }

    private async Task After(float seconds, Action act)
    {
        // If the wait is cancelled, the action doesn't run and the task ends without an error,
        // which matters because the callers don't await it.
        try
        {
            await Wait.RealSeconds(seconds, Token);
            act();
        }
        catch (OperationCanceledException)
        {
            // The popup has closed.
        }
    }
}
