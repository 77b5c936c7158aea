using System.Numerics;
using FeatureToggles.Runtime;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Particles;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Lobby.Players;
using Nelvora.Game.Lobby.Tutorials.Flows;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Screens.Widgets;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using Tweens = Nelvora.Engine.Motion.Move;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;
using Wait = Nelvora.Engine.Hosting.Wait;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>All in seconds.</summary>
public sealed record CrocLeaderboardViewProperties
{
    public float delayBetweenNextStepPlayers { get; init; } = 0.07f;
    public float delayBetweenFallingPlayers { get; init; } = 0.14f;
    public float delayBetweenNextStepAndFallingPlayers { get; init; } = 0.35f;
    public float secondPlayerMovementDelay { get; init; } = 0.25f;
    public float afterPopupOpensDelay { get; init; } = 0.6f;
    public float additionalDelayForLevelCurtain { get; init; } = 0.4f;

    /// <summary>Whole seconds count.</summary>
    public float delayBetweenConsecutiveSteps { get; init; } = 1;
    public float delayUntilWinPopup { get; init; } = 1.2f;
    public float leafFallingDelay { get; init; } = 0.25f;
    public float UIPanelTweenDuration { get; init; } = 0.6f;
    public float UIPanelStartDelay { get; init; } = 0.3f;
    public float selfNextStepLeafShakeDelay { get; init; } = 0.55f;
}

/// <summary>
/// A beanstalk with a leaf for each step. It begins as the player last saw it; then those who have won jump on, the others fall,
/// and the leaf that all have left breaks.
/// </summary>
public sealed class CrocLeaderboardView : TournamentBoardView
{
    /// <summary>Of the golden leaf, seen from the middle.</summary>
    public const float Top = 428;

    private const float LowestLeaf = -732, HighestLeaf = 252, Aside = 262;

    /// <summary>Whoever falls, falls softly: into the hay.</summary>
    private static readonly Vector2[] Hay = [new(372, -756), new(470, -748)];
    private static readonly Vector2[] AtTheFoot = [new(0, -794), new(-150, -826), new(150, -826), new(-262, -820), new(232, -770), new(-374, -828), new(-206, -770)];

    private readonly CrocLeaderboardViewProperties _crocLeaderboardViewProperties = new();
    private readonly SceneObject _leaves, _numbers;
    private readonly List<CrocStepEntryView> stepsEntriesView = [];
    private readonly List<StalkNumber> _stepNumbers = [];
    private readonly AvatarDisplayer[] _inTheHay = [.. Hay.Select(static place => new AvatarDisplayer(94).At(place.X, place.Y))];

    /// <summary>The first is the player.</summary>
    private readonly List<CrocPlayerView> playersView;
    private readonly LocalizedText levelsPanelText, playersPanelText;
    private readonly ScenarioBase levelsPanelChangeCountScenario, playersPanelChangeCountScenario, winnerScenario, loserScenario, inProgressScenario;
    private readonly ScenarioBase playersNextStepSoundScenario = [Sound(SoundFxType.TileClick)], playersFallStepSoundScenario = [Sound(SoundFxType.PiggyCoinEnterFailed)];
    private readonly ParticleSystem _sparkles = Sparkles(700);
    private IConfigDefaultsService? _configDefaults;
    private bool _inMovement, _hasCurtainBetweenLevels;

    public CrocLeaderboardView()
    {
        SceneObject fallen, levels, players, crowd, burst = Group(0, 0).At(0, Top + 80);
        burst.Add(_sparkles);
        playersView = [new CrocPlayerView(176, isOwn: true), .. Enumerable.Range(1, AtTheFoot.Length - 1).Select(static _ => new CrocPlayerView(104, isOwn: false))];
        Group(0, 0,
            Group(CanvasRenderer.DesignWidth, CanvasRenderer.DesignHeight,
                BeanstalkLand.Garden(),
                BeanstalkLand.Curl(78, 208), BeanstalkLand.Curl(-78, -14), BeanstalkLand.Curl(78, -212), BeanstalkLand.Curl(-78, -432), BeanstalkLand.Curl(76, -624),
                BeanstalkLand.Stalk(Top), BeanstalkLand.CastleInTheClouds(),
                _leaves = Group(0, 0).At(0, 0), _numbers = Group(0, 0).At(0, 0), _inTheHay[0], _inTheHay[1],
                crowd = Group(0, 0).At(0, 0),
                Icon("beanHay", 290).At(424, -822), burst, fallen = Ribbon("You have fallen!", 760, Red).Whole.At(0, -520).Off()).At(0, 0).Stays(),
            Sides(
                levels = Card(Dark, 236, 76, Icon("star", 58).Left(18), (levelsPanelText = Label("", Number.At(50), 140)).At(30, 0)).Corner(new(0, 1), 36, 224),
                players = Card(Dark, 286, 76, Icon("team", 58).Left(18), (playersPanelText = Label("", Number.At(50), 196)).At(32, 0)).Corner(new(1, 1), 36, 224)))
            .Fill().With(this);
        levels.Add(new TutorialObject(TutorialIdMap.StreakQuestFtueStep3));
        players.Add(new TutorialObject(TutorialIdMap.StreakQuestFtueStep4));
        // Whoever comes first stands before the others.
        for (var index = playersView.Count - 1; index >= 0; index--)
            crowd.Add(playersView[index].At(AtTheFoot[index].X, AtTheFoot[index].Y).SceneObject);
        (levelsPanelChangeCountScenario, playersPanelChangeCountScenario) = ([Pulse(levels)], [Pulse(players)]);
        inProgressScenario = [Hide(fallen)];
        loserScenario = [Wait(0.8f), Pop(fallen)];
        winnerScenario = [Wait(0.6f), Call(_sparkles.Play), Sound(SoundFxType.GiftSound)];
    }

    /// <summary>The way to the top has been shown.</summary>
    public event Action? OnWinnerScenarioFinish;

    private List<LeaderboardUserStateData> Users => Data.LeaderboardStateData?.UsersStates ?? [];

    [Inject]
    public void Construct(IConfigDefaultsService? configDefaults = null) => _configDefaults = configDefaults;

    protected override Task ShowEntries(string tournamentId)
    {
        Listen<TournamentPushReceivedSignal>((TournamentPushReceivedPayload pushed) => OnPushReceived(pushed).Forget(), tournamentId);
        SortUsers();
        BuildSteps(Data.TargetPoint);
        _hasCurtainBetweenLevels = _configDefaults?.GetToggle("should_skip_curtain") != true;
        var (seen, own) = (Model.LastLeaderboardSeenScore, Data.LeaderboardUserStateData);
        levelsPanelText.SetNonLocalizedText($"{seen}/{Data.TargetPoint}");
        playersPanelText.SetNonLocalizedText($"{CountFrom(seen)}/{Users.Count}");
        ShowLeaves(seen);
        ShowPlayers(seen);
        ShowMovement((int)seen, StepOf(own), skipDelay: false).Forget();
        Remember(own);
        return Task.CompletedTask;
    }

    /// <summary>The steps that nobody stands on any more are gone.</summary>
    public void ShowLeaves(long currentStep)
    {
        foreach (var (index, leaf) in stepsEntriesView.Index())
        {
            if (index < currentStep - 1)
                leaf.Hide();
            else
                leaf.Idle();
        }
        ShowCrowd(currentStep, withPlayer: true);
    }

    public void ShowPlayers(long currentStep)
    {
        List<LeaderboardUserStateData> climbing = [.. OthersWhere(user => user.Score >= currentStep)], fallen = [.. OthersWhere(user => user.Score < currentStep)];
        var leaf = currentStep >= 1 && currentStep <= stepsEntriesView.Count ? stepsEntriesView[(int)currentStep - 1] : null;
        leaf?.PutPlayersOnEntry(playersView);
        var own = Player?.PlayerUIInfoData;
        foreach (var (index, face) in _inTheHay.Index())
        {
            face.SceneObject.Active = index < fallen.Count;
            if (index < fallen.Count)
                face.Initialize(fallen[index].ProfilePicture, fallen[index].AvatarUrl, fallen[index].FrameIndex);
        }
        playersView[0].ShowAvatar(own?.IconID ?? Data.LeaderboardUserStateData?.ProfilePicture ?? 0, own?.SocialAvatarUrl, own?.AvatarFrameIndex ?? 0);
        for (var index = 1; index < playersView.Count; index++)
        {
            var isShown = index <= climbing.Count && (currentStep == 0 || index < leaf?.maxPlayersToShow);
            playersView[index].SceneObject.Active = isShown;
            // Who is hidden now may climb or fall later.
            if ((isShown || fallen.Count == 0 ? climbing : fallen) is { Count: > 0 } faces)
                ShowAvatar(playersView[index], faces[(index - 1) % faces.Count]);
        }
    }

    public async Task ShowMovement(int sourceStep, int targetStep, bool skipDelay)
    {
        var timing = _crocLeaderboardViewProperties;
        _inMovement = true;
        try
        {
            var waitsForCurtain = _hasCurtainBetweenLevels && Data.Source is not (LiveOpConst.ContinueWinScreen or LiveOpConst.AreYouSure or LiveOpConst.Restart);
            if (!skipDelay)
                await Seconds(timing.afterPopupOpensDelay + (waitsForCurtain ? timing.additionalDelayForLevelCurtain : 0));
            for (var step = sourceStep; step < targetStep && step <= (Data.LeaderboardUserStateData?.Score ?? 0) + 1; step++)
            {
                await ShowStep(step + 1);
                await Seconds((int)timing.delayBetweenConsecutiveSteps);
            }
            if (targetStep != Data.TargetPoint)
                return;
            await Seconds(timing.delayUntilWinPopup);
            OnWinnerScenarioFinish?.Invoke();
        }
        catch (OperationCanceledException)
        {
            // The popup has closed.
        }
        catch (Exception error)
        {
            Logger?.Error($"{error}", TournamentLiveOpConst.Tag);
        }
        finally
        {
            _inMovement = false;
        }
    }

    /// <param name="show">So many climb.</param>
    /// <param name="fall">So many fall.</param>
    /// <param name="isPlayerAlive">He goes first; otherwise he falls last.</param>
    /// <returns>Who climbs and who falls, by their places in the list.</returns>
    public static (List<int> Climbers, List<int> Fallers) ManageAvatars(int show, int fall, bool isPlayerAlive) => isPlayerAlive
        ? ([.. Enumerable.Range(0, show)], [.. Enumerable.Range(show, fall)])
        : ([.. Enumerable.Range(1, show)], [.. Enumerable.Range(show + 1, Math.Max(fall - 1, 0)), 0]);

    public async Task ShowStep(int targetStep)
    {
        inProgressScenario.ExecuteSafe();
        if (targetStep >= 2)
            stepsEntriesView[targetStep - 2].PutPlayersOnEntry(playersView);
        var leaf = stepsEntriesView[targetStep - 1];
        var isAlive = Data.LeaderboardUserStateData?.Score >= targetStep;
        HandleTextPanels(targetStep, isAlive);
        var fallen = Users.Count(user => user.Score == targetStep - 1);
        var (climbers, fallers) = ManageAvatars(Math.Min(CountFrom(targetStep), leaf.maxPlayersToShow), Math.Min(fallen, leaf.FallingTargets.Length), isAlive);
        foreach (var (index, player) in playersView.Index())
            player.SceneObject.Active = climbers.Contains(index) || fallers.Contains(index);
        List<Task> moves = [];
        await HandleMovingPlayers(targetStep, leaf, moves, climbers);
        await Seconds(_crocLeaderboardViewProperties.delayBetweenNextStepAndFallingPlayers);
        await HandleFallingPlayers(leaf, moves, fallers);
        await Seconds(_crocLeaderboardViewProperties.leafFallingDelay);
        ShowCrowd(targetStep, isAlive);
        if (targetStep > 1)
            stepsEntriesView[targetStep - 2].Fall();
        await Task.WhenAll(moves);
        Token.ThrowIfCancellationRequested();
    }

    private void HandleTextPanels(int targetStep, bool isPlayerAlive)
    {
        Count(playersPanelText, playersPanelChangeCountScenario, CountFrom(targetStep - 1), CountFrom(targetStep), Users.Count).Forget();
        Count(levelsPanelText, levelsPanelChangeCountScenario, targetStep - 1, isPlayerAlive ? targetStep : targetStep - 1, Data.TargetPoint).Forget();
    }

    private async Task HandleMovingPlayers(int step, CrocStepEntryView leaf, List<Task> moves, List<int> indexes)
    {
        var isTop = step == Data.TargetPoint;
        foreach (var (slot, index) in indexes.Index())
        {
            if (index != 0)
                await Seconds(_crocLeaderboardViewProperties.delayBetweenNextStepPlayers);
            // The player's own jump is heard, and one for all others.
            if (index <= 1)
                playersNextStepSoundScenario.ExecuteSafe();
            moves.Add(playersView[index].JumpAnimation(isTop, leaf.PlayersTargets[slot], isNextStep: true));
            if (index != 0)
                continue;
            ShakeLeaf(leaf).Forget();
            await Seconds(_crocLeaderboardViewProperties.secondPlayerMovementDelay);
            if (isTop)
                winnerScenario.ExecuteSafe();
        }
    }

    private async Task HandleFallingPlayers(CrocStepEntryView leaf, List<Task> moves, List<int> indexes)
    {
        if (indexes.Count > 0)
            playersFallStepSoundScenario.ExecuteSafe();
        foreach (var (slot, index) in indexes.Index())
        {
            await Seconds(_crocLeaderboardViewProperties.delayBetweenFallingPlayers);
            moves.Add(playersView[index].Fall(leaf.FallingTargets[slot]));
            if (index == 0)
                loserScenario.ExecuteSafe();
        }
    }

    private async Task ShakeLeaf(CrocStepEntryView leaf)
    {
        try
        {
            await Seconds(_crocLeaderboardViewProperties.selfNextStepLeafShakeDelay);
            leaf.Shake();
        }
        catch (OperationCanceledException)
        {
            // The popup has closed.
        }
    }

    private async Task Count(LocalizedText panel, ScenarioBase effect, int from, int to, int total)
    {
        if (from == to)
            return;
        effect.ExecuteSafe();
        try
        {
            await Seconds(_crocLeaderboardViewProperties.UIPanelStartDelay);
            await Tweens.Value(from, to, _crocLeaderboardViewProperties.UIPanelTweenDuration, now => panel.SetNonLocalizedText($"{(int)MathF.Round(now)}/{total}")).For(SceneObject);
        }
        catch (OperationCanceledException)
        {
            // The popup has closed.
        }
    }

    private async Task OnPushReceived(TournamentPushReceivedPayload pushed)
    {
        if (pushed.LeaderboardStateData?.UsersStates is not { Count: > 1 })
            return;
        try
        {
            await Wait.Until(() => !_inMovement, Token);
        }
        catch (OperationCanceledException)
        {
            return;
        }
        Data.LeaderboardStateData = pushed.LeaderboardStateData;
        SortUsers();
        var seen = (int)Model.LastLeaderboardSeenScore;
        ShowMovement(seen, StepOf(pushed.LeaderboardUserStateData), skipDelay: true).Forget();
        Remember(pushed.LeaderboardUserStateData);
    }

    /// <summary>Whoever falls, falls on his way to the next step.</summary>
    private static int StepOf(LeaderboardUserStateData? user) => (int)(user?.Score ?? 0) + (user?.IsLoser == true ? 1 : 0);

    private void Remember(LeaderboardUserStateData? user)
    {
        Model.UpdateLeaderboardLastSeenScore(user?.Score ?? 0);
        if (user?.IsLoser == true)
            Model.MarkFallingStepSeen(true);
    }

    private void BuildSteps(int count)
    {
        for (var step = stepsEntriesView.Count + 1; step <= count; step++)
        {
            var isTop = step == count;
            var side = isTop ? 0 : step % 2 == 0 ? 1 : -1;
            var height = isTop ? Top : LowestLeaf + (HighestLeaf - LowestLeaf) * (step - 1) / Math.Max(count - 2, 1);
            var leaf = new CrocStepEntryView(new Vector2(side * Aside, height), Hay, isTop);
            var number = new StalkNumber(step);
            _leaves.Add(leaf.SceneObject);
            _numbers.Add(number.At(side * 10, height - 6).SceneObject);
            stepsEntriesView.Add(leaf);
            _stepNumbers.Add(number);
        }
    }

    /// <summary>All who are still in the quest stand on one leaf.</summary>
    private void ShowCrowd(long step, bool withPlayer)
    {
        foreach (var (index, leaf) in stepsEntriesView.Index())
            leaf.ShowCrowd(index == step - 1 ? CountFrom(step) : 0, withPlayer);
        _stepNumbers.ForEach(number => number.Show(withPlayer ? step : step - 1));
    }

    private int CountFrom(long step) => Users.Count(user => user.Score >= step);
    private void SortUsers() => Data.LeaderboardStateData?.UsersStates?.Sort(static (one, other) => other.Score.CompareTo(one.Score));
    private IEnumerable<LeaderboardUserStateData> OthersWhere(Func<LeaderboardUserStateData, bool> isWanted) => Users.Where(user => user.LeaderboardUserId != Data.CurrentLeaderboardUserId && isWanted(user));
    private static void ShowAvatar(CrocPlayerView player, LeaderboardUserStateData user) => player.ShowAvatar(user.ProfilePicture, user.AvatarUrl, user.FrameIndex);
    private Task Seconds(float seconds) => Wait.Seconds((int)(seconds * 1000) / 1000.0, Token);
}
