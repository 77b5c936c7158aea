using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Lobby.Players;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.PlayerUIPublicInfo;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.ScenarioEditor;
using Tweens = Nelvora.Engine.Motion.Move;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;
using Wait = Nelvora.Engine.Hosting.Wait;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>The others come together. Then a tap leads to the ladder.</summary>
public sealed class CrocCompetitorsView : PopupViewBase
{
    private const float participantsTweenDuration = 1.6f, _delayToStartLoading = 0.3f, _delayBetweenPoint = 0.35f, _loadingTimeout = 15;

    private readonly CrocGrandPrizeView _grandPrizeView = new();
    private readonly LocalizedText _participantsText, _dots;
    private readonly AvatarDisplayer _selfParticipant = new(240);
    private readonly AvatarDisplayer[] _othersParticipants = [.. Enumerable.Range(0, 12).Select(static _ => new AvatarDisplayer(126))];
    private readonly ScenarioBase _introScenario, _enrolledScenario;
    private Action? OnCloseAction;
    private string _eventId = "";
    private bool _loadingTimeoutExpired, _isFound;
    private ILogger? _logger;
    private IPlayerUIPublicInfoService? _player;

    public CrocCompetitorsView()
    {
        SceneObject finding, found, goOn, circle = Group(900, 900);
        // Around the player.
        foreach (var (index, other) in _othersParticipants.Index())
        {
            var angle = MathF.Tau * index / _othersParticipants.Length;
            circle.Add(other.At(MathF.Sin(angle) * 350, MathF.Cos(angle) * 350).SceneObject.Off());
        }
        Screen(
            Shade().SceneObject,
            Card(Violet, PopupWidth, 1660).At(0, 20),
            Group(PopupWidth, 1500,
                _grandPrizeView.Top(20),
                circle.Add(_selfParticipant.At(0, 0).SceneObject).At(0, 60),
                Group(PopupWidth, 100, finding = Row(0, Hugging(Label("Finding players", Title.At(64), 0), 800), _dots = Label("", Title.At(64), 90, align: -1)).At(0, 0), found = Label("These climb with you!", Title.At(64), 900).Whole.At(0, 0).Off()).Bottom(160),
                Row(14, Icon("team", 84), _participantsText = Hugging(Label("", Number.At(70), 0), 300)).Bottom(60)).At(0, 20),
            Pressable(Glass().Add(goOn = Label("Tap to go on", Words, 900).Bottom(150).Whole.Off()), "anywhere", Close).SceneObject)
            .With(this);
        _introScenario = [Show(finding), Hide(found), Pop(_selfParticipant.SceneObject)];
        _enrolledScenario = [Hide(finding), Pop(found), .. _othersParticipants.Select(static other => Pop(other.SceneObject, 0.12f)), Fade(goOn, 1, from: 0)];
    }

    [Inject]
    public void Inject(ILogger? logger = null, IPlayerUIPublicInfoService? player = null) => (_logger, _player) = (logger, player);

    public void Initialize(string eventId, int grandPrizeToDisplay, int leaderboardSize, Action onClose)
    {
        Tell(eventId, TournamentAnalyticTriggerType.CompetitorsPopupAppeared, TournamentLiveOpConst.IntroPopup);
        (OnCloseAction, _eventId) = (onClose, eventId);
        _grandPrizeView.ShowPrize(grandPrizeToDisplay);
        if (_player?.PlayerUIInfoData is { } own)
            _selfParticipant.Initialize(own.IconID, own.SocialAvatarUrl, own.AvatarFrameIndex);
        _participantsText.SetNonLocalizedText($"1/{leaderboardSize}");
        SceneObject.Active = true;
        _introScenario.ExecuteSafe();
        ShowDots().Forget();
        EndDots().Forget();
    }

    public void UpdateCompetitors(string? currentHashUserId, LeaderboardStateData leaderboardState, TournamentRoundConfigData? roundConfigData)
    {
        (_loadingTimeoutExpired, _isFound) = (true, true);
        var users = leaderboardState.UsersStates ?? [];
        _ = Tweens.Value(1, users.Count, participantsTweenDuration, now => _participantsText.SetNonLocalizedText($"{(int)now}/{users.Count}")).For(SceneObject);
        if (roundConfigData?.RoundRewards?.FirstOrDefault()?.Rewards?.Rewards.FirstOrDefault() is not { } prize)
        {
            // Logs are searched for it as it stands, with its first mark.
            _logger?.Error("\u05BFRewards for croc event cannot be null", TournamentLiveOpConst.Tag);
            return;
        }
        _grandPrizeView.ShowPrize(prize.Amount);
        foreach (var (other, face) in users.Where(user => user.LeaderboardUserId != currentHashUserId).Zip(_othersParticipants))
            face.Initialize(other.ProfilePicture, other.AvatarUrl, other.FrameIndex);
        _enrolledScenario.ExecuteSafe();
    }

    /// <summary>Without a room there is nothing to go on to; whoever has waited long enough may leave.</summary>
    public override void Close()
    {
        if (IsClosed || !_loadingTimeoutExpired)
            return;
        base.Close();
        OnCloseAction?.Invoke();
        Tell(_eventId, TournamentAnalyticTriggerType.CompetitorsPopupClosed, "TapToContinue");
        if (_isFound)
            SignalBus.Get<TournamentShowLeaderboardSignal>().Invoke(_eventId, new("competitors"));
    }

    private static void Tell(string id, TournamentAnalyticTriggerType type, string source) => SignalBus.Get<TournamentAnalyticTriggerSignal>().Invoke(new(id, type, source));

    private async Task ShowDots()
    {
        try
        {
            await Wait.Seconds(_delayToStartLoading, Token);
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
