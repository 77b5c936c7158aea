/*
 * Runs the popup that first searches for opponents and then reveals them around the beanstalk. The
 * constructor builds the whole scene with the opponents hidden, and one scenario each for the time
 * before and after they are found. Initialize needs the injected services; it shows the player,
 * plays the first scenario and starts two waits that share _loadingTimeoutExpired, one drawing
 * dots and one ending them. UpdateCompetitors sets the same flag, fills the figures and plays the
 * second scenario. Close leads on to the leaderboard only if UpdateCompetitors has run.
 */
using Nelvora.Engine.Motion;
using Nelvora.Game.Credentials.Players;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.PlayerUIPublicInfo;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>Shows how the other players gather. After that, a tap leads to the beanstalk.</summary>
public sealed class CrocCompetitorsView : PopupViewBase
{
    private const float participantsTweenDuration = 1.6f, _delayToStartLoading = 0.3f, _delayBetweenPoint = 0.35f, _loadingTimeout = 15;
    private const float OwnSize = 480, OwnGround = -850;

    /// <summary>High enough for the last row of players to stand on grass.</summary>
    private const float HillUnderAll = 370;

    /// <summary>Places around the stalk, the farthest first. There is one for each animal that isn't the player's.</summary>
    private static readonly (float X, float Ground, float Size)[] AtTheFoot =
    [
        (172, -540, 250), (-315, -545, 250), (315, -545, 250), (-458, -535, 250), (458, -535, 250),
        (-245, -680, 300), (245, -680, 300), (-430, -690, 300), (430, -690, 300), (-320, -835, 360), (320, -835, 360),
    ];

    private readonly CrocGrandPrizeView _grandPrizeView = new();
    private readonly LocalizedText _participantsText, _dots;
    private readonly PlayerFigure _selfParticipant = new(OwnSize) { IsOwn = true, Sign = YouTag(76).Top(-100) };
    /// <summary>
    /// Each figure has the same index as its place in AtTheFoot, which also sets its size. The
    /// phase is the fraction of 0.37 times the index, so that neighbours differ: 0, 0.37, 0.74, and
    /// then 1.11 becomes 0.11.
    /// </summary>
    private readonly PlayerFigure[] _othersParticipants =
        [.. AtTheFoot.Select(static (place, number) => new PlayerFigure(place.Size, standsStill: true, phase: 0.37f * number % 1))];
    private readonly ScenarioBase _introScenario, _enrolledScenario;
    private Action? OnCloseAction;
    private string _eventId = "";
    /// <summary>
    /// Both flags only go from false to true, so one instance serves one search. The timeout sets
    /// just the first: it stops the dots, but neither closes the screen nor counts as found.
    /// </summary>
    private bool _loadingTimeoutExpired, _isFound;
    private ILogger _logger = null!;
    private IPlayerUIPublicInfoService _player = null!;

    public CrocCompetitorsView()
    {
        // The stalk ends at this height and the prize stands 46 above it, so a change here moves
        // both.
        const float cloud = 420;
        SceneObject finding, found, goOn, own = Standing(_selfParticipant, 0, OwnGround);
        // The farthest places come first and the player is added last, so that nearer figures
        // stand in front of those behind them.
        SceneObject[] others =
            [.. _othersParticipants.Zip(AtTheFoot, static (other, place) => Standing(other.SceneObject, place.X, place.Ground).Off())];
        Screen(
            BeanstalkLand.Sky(), BeanstalkLand.Garden(above: HillUnderAll), BeanstalkLand.Stalk(cloud, HillUnderAll),
            new CrocStepEntryView(1, new(-262, -90), default, isTop: false), new CrocStepEntryView(2, new(262, 150), default, isTop: false),
            BeanstalkLand.CastleInTheClouds().At(0, -90), Group(0, 0, [.. others, own]).At(0, 0),
            finding = Group(1000, 150, Ribbon("Finding players", 1000, EventLooks.Beanstalk), (_dots = Label("", Title, 160)).At(0, -130)).Top(44),
            found = Ribbon("These climb with you!", 1060, EventLooks.Beanstalk).Whole.Top(44).Off(),
            Group(0, 0, _grandPrizeView.At(0, 0), Twinkles(620, 200)).At(0, cloud + 46),
            Card(Dark, 420, 100, Icon("team", 78).Left(26), (_participantsText = Label("", Number.At(66), 290)).At(40, 0)).At(0, 866),
            Pressable(Glass().Add(goOn = Button("Continue", Close).Bottom(FeastButton).SceneObject.Off()), "anywhere", Close).SceneObject)
            .With(this);
        _introScenario = [Show(finding), Hide(found), Pop(own)];
        _enrolledScenario = [Hide(finding), Pop(found), .. others.Select(static other => Pop(other, 0.12f)), Fade(goOn, 1, from: 0)];
    }

    [Inject]
    public void Inject(ILogger logger, IPlayerUIPublicInfoService player) => (_logger, _player) = (logger, player);

    public void Initialize(string eventId, int grandPrizeToDisplay, int leaderboardSize, Action onClose)
    {
        ReportTrigger(eventId, TournamentAnalyticTriggerType.CompetitorsPopupAppeared, TournamentLiveOpConst.IntroPopup);
        OnCloseAction = onClose;
        _eventId = eventId;
        _grandPrizeView.ShowPrize(grandPrizeToDisplay);
        var own = _player.PlayerUIInfoData;
        // Without player data, icon 0 and frame 0 are shown, with no avatar address.
        _selfParticipant.Show(own?.IconID ?? 0, own?.SocialAvatarUrl, own?.AvatarFrameIndex ?? 0);
        _participantsText.SetNonLocalizedText($"1/{leaderboardSize}");
        SceneObject.Active = true;
        _introScenario.ExecuteSafe();
        ShowDots().Forget();
        EndDots().Forget();
    }

    public void UpdateCompetitors(string? currentHashUserId, LeaderboardStateData leaderboardState, TournamentRoundConfigData? roundConfigData)
    {
        // ShowDots reads this flag only between its waits, so the dots vanish up to about 0.35
        // seconds later.
        _loadingTimeoutExpired = true;
        // Set before the prize is checked, so that closing leads to the leaderboard even when the
        // prize is missing.
        _isFound = true;
        var users = leaderboardState.UsersStates ?? [];
        // The cast drops the fraction: at 25.9 of 50 users the panel reads 25/50. The count runs
        // on even if the method returns early below.
        _ = Move.Value(1, users.Count, participantsTweenDuration, now => _participantsText.SetNonLocalizedText($"{(int)now}/{users.Count}"))
            .For(SceneObject);
        if (roundConfigData?.RoundRewards?.FirstOrDefault()?.Rewards?.Rewards.FirstOrDefault() is not { } prize)
        {
            // Tools search the logs for exactly this text, including its invisible first character.
            _logger.Error("\u05BFRewards for croc event cannot be null", TournamentLiveOpConst.Tag);
            return;
        }
        _grandPrizeView.ShowPrize(prize.Amount);
        // Zip stops at the shorter side: of 49 opponents, the first 11 get a figure and the rest
        // appear only in the number. The player is left out, because _selfParticipant already
        // stands for them.
        foreach (var (other, figure) in users.Where(user => user.LeaderboardUserId != currentHashUserId).Zip(_othersParticipants))
            figure.Show(other.ProfilePicture, other.AvatarUrl, other.FrameIndex);
        _enrolledScenario.ExecuteSafe();
    }

    /// <summary>The player may also leave before the opponents are found. Then there is nothing to go on to yet.</summary>
    public override void Close()
    {
        // The glass over the screen and the button on it both call Close, so a second call must
        // not report or signal again.
        if (IsClosed)
            return;
        base.Close();
        OnCloseAction?.Invoke();
        ReportTrigger(_eventId, TournamentAnalyticTriggerType.CompetitorsPopupClosed, "TapToContinue");
        if (_isFound)
            SignalBus.Get<TournamentShowLeaderboardSignal>().Invoke(_eventId, new("competitors"));
    }

    private static void ReportTrigger(string id, TournamentAnalyticTriggerType type, string source) =>
        SignalBus.Get<TournamentAnalyticTriggerSignal>().Invoke(new(id, type, source));

    private async Task ShowDots()
    {
        try
        {
            await Wait.Seconds(_delayToStartLoading, Token);
            // Counts 0, 1 and 2 give one, two and three dots, and count 3 starts again with one.
            for (var count = 0; !_loadingTimeoutExpired; count++)
            {
                _dots.SetNonLocalizedText(new string('.', count % 3 + 1));
                await Wait.Seconds(_delayBetweenPoint, Token);
            }
            _dots.SetNonLocalizedText("");
        }
        catch (OperationCanceledException)
        {
            // The screen has closed.
        }
    }

    /// <summary>
    /// Stops the dots after _loadingTimeout if no opponents have come. If they came first, the flag
    /// is already true and setting it again changes nothing.
    /// </summary>
    private async Task EndDots()
    {
        try
        {
            await Wait.Seconds(_loadingTimeout, Token);
            _loadingTimeoutExpired = true;
        }
        catch (OperationCanceledException)
        {
            // The screen has closed.
        }
    }
}
