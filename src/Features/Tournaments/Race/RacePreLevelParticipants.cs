using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.PlayerUIPublicInfo;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;
using Wait = Nelvora.Engine.Hosting.Wait;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>Below the popup before a level: an invitation into the race, or who runs in it.</summary>
public sealed class RacePreLevelParticipants : TournamentPreLevelView
{
    private const float Width = 900, Height = 250, Gap = 9, _minAnimationDelay = 0.1f, _maxAnimationDelay = 0.7f, _afterStartPressedDelay = 1;

    private readonly SceneObject _participantContainer;
    private readonly RewardsHolderView _activationRewards = new() { PictureSize = 110 };
    private readonly LocalizedText descriptionText;
    private readonly ScenarioBase _showBannerScenario, _showStartRaceScenario, _showPlayerStartRaceScenario,
        _showPlayerStartRaceToIdleScenario, _showLeaderboardScenario, _hideAllScenario, _hideAllAnimatedScenario;
    private readonly List<ParticipantEntryView> _participants = [];
    private readonly List<SceneObject> _freePlaces = [];
    private ITournamentPreLevelProvider? _tournamentPreLevelProvider;
    private IPlayerUIPublicInfoService? _player;
    private TournamentLeaderboardViewData _tournamentLeaderboardViewData = new();
    private string _tournamentId = "";
    private bool _alreadySubscribed, _hasNewParticipants;

    [Template("RacePreLevel")]
    public RacePreLevelParticipants()
    {
        SceneObject start, join, banner, runners;
        Group(Width, Height, banner = Group(Width, Height,
            start = Card(Sky, Width, Height,
                RaceCharacterView.Of(0, 1).Left(24),
                descriptionText = Label("A race begins! Be first and win.", LargeInk, 370, align: -1, lines: 2).Left(232),
                _activationRewards.Right(280), join = Button("Join", OnJoinClicked, Blue, 230, 130).Right(26)).At(0, 0),
            runners = Group(Width, Height, _participantContainer = Row(Gap).At(0, -14)).At(0, 0)).At(0, 0).Off())
            .With(this);
        _showBannerScenario = [Pop(banner)];
        _showStartRaceScenario = [Only(start)];
        _showLeaderboardScenario = [Only(runners)];
        _showPlayerStartRaceScenario = [Pulse(join), Fade(join, 0)];
        _showPlayerStartRaceToIdleScenario = [Pulse(join), Fade(join, 0)];
        _hideAllScenario = [Hide(banner)];
        _hideAllAnimatedScenario = [Fade(banner, 0), Hide(banner)];
    }

    private bool _enrolled => _tournamentLeaderboardViewData.UserCurrentStatus is LeaderboardUserStatus.Started or LeaderboardUserStatus.Completed;
    private bool _startRaceScenarioCondition =>
        !_enrolled && _tournamentLeaderboardViewData.PreLevelStartToggle && !_tournamentLeaderboardViewData.ForceJoinToggle;
    private bool _showLeaderboardScenarioCondition =>
        (_enrolled && _tournamentLeaderboardViewData.PreLevelLeaderboardToggle) || _tournamentLeaderboardViewData.ForceJoinToggle;

    [Inject]
    public void Inject(IPlayerUIPublicInfoService? player = null, ITournamentPreLevelProvider? tournaments = null) =>
        (_player, _tournamentPreLevelProvider) = (player, tournaments);

    public override void Show(PreLevelProviderData tournament, ITournamentStanding standing)
    {
        if (standing is TournamentLeaderboardViewData data)
            HandleLeaderboardEntries(tournament.EventId, data);
    }

    public void HandleLeaderboardEntries(string tournamentId, TournamentLeaderboardViewData data)
    {
        if (data.TournamentViewData?.Board is not { } board)
            return;
        _tournamentId = tournamentId;
        _tournamentLeaderboardViewData = data;
        if (!_alreadySubscribed)
            Listen<TournamentForceJoinedSignal>((LeaderboardStateData _) => OnNewParticipants(), tournamentId);
        _alreadySubscribed = true;
        var items = data.CreateLeaderboardEntryModels(board, _player?.CredentialsIsUpdated == true ? _player.PlayerUIInfoData : null);
        _activationRewards.SetRewards(data.ActivationRewards, default);
        // The event's own end may cut the last rounds short.
        if (data.FixedDurationMinutes > 0 && data.ViewData.TimeLeft.Value.TotalMinutes >= data.FixedDurationMinutes)
            descriptionText.SetLocalization(
                "A {0} race! Be first and win.",
                "A {0} race! Be first and win.",
                new DurationFormatterFromMinute(false).Format(data.FixedDurationMinutes));
        if (!_startRaceScenarioCondition && !_showLeaderboardScenarioCondition)
        {
            _hideAllScenario.ExecuteSafe();
            return;
        }
        (_startRaceScenarioCondition ? _showStartRaceScenario : _showLeaderboardScenario).ExecuteSafe();
        if (!_hasNewParticipants)
            _showBannerScenario.ExecuteSafe();
        data.PutPlayerLastBeforeTheFirstPoint(items, board.GetLeaderboardSize());
        CreateParticipants([.. items.OrderByDescending(static entry => entry.rank)], board.GetLeaderboardSize());
    }

    public void OnJoinClicked()
    {
        if (_enrolled)
            return;
        SignalBus.Get<TournamentPopupSentEnroll>().Invoke(_tournamentId, "preLevelJoinedClicked");
        (_tournamentLeaderboardViewData.PreLevelLeaderboardToggle ? _showPlayerStartRaceScenario : _showPlayerStartRaceToIdleScenario).ExecuteSafe();
        After(
            _afterStartPressedDelay,
            () => (_tournamentLeaderboardViewData.PreLevelLeaderboardToggle ? _showLeaderboardScenario : _hideAllAnimatedScenario).ExecuteSafe())
            .Forget();
        if (!_tournamentLeaderboardViewData.ShouldUpdateLeaderboardWhileOpen)
            AnimateParticipants();
        SignalBus.Get<TournamentAnalyticTriggerSignal>().Invoke(
            new(_tournamentId, TournamentAnalyticTriggerType.PreLevelBannerClicked, "pre_level_join"));
    }

    private void OnNewParticipants()
    {
        if (!_tournamentLeaderboardViewData.ShouldUpdateLeaderboardWhileOpen)
            return;
        if (_tournamentPreLevelProvider?.GetActiveEvents(TournamentLiveOpConst.Race)?.FirstOrDefault() is { } race)
        {
            _hasNewParticipants = true;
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
            _participants.Add(participant);
        }
        Alike(_participants.Select(static participant => participant.PlayerName));
        // Free places stay empty. Otherwise the runners would move whenever another one joins.
        for (var place = items.Count; place < size; place++)
        {
            _freePlaces.Add(Group(ParticipantEntryView.WidthWithPicture, ParticipantEntryView.HeightWithPicture));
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
            delay += _minAnimationDelay + Random.Shared.NextSingle() * (_maxAnimationDelay - _minAnimationDelay);
            After(delay, participant.PlayShowScenario).Forget();
        }
    }

    private async Task After(float seconds, Action act)
    {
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
