/*
 * Replays a tournament's climb up a beanstalk. ShowEntries draws the board at the step last seen,
 * then ShowMovement goes on step by step to the current one, and ShowStep works out from the
 * users' scores who jumps and who falls. A pushed state takes the same path once the running climb
 * has ended. The methods share Data, Model and playersView, where index 0 is the player's own
 * avatar. Users have to be sorted and the steps built before the players are drawn. The waits take
 * Token, so a cancellation stops the climb.
 */
using FeatureToggles.Runtime;
using Nelvora.Engine.Motion;
using Nelvora.Game.Credentials.Players;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>The timing of the climb, in seconds.</summary>
public sealed record CrocLeaderboardViewProperties
{
    public float delayBetweenNextStepPlayers { get; init; } = 0.07f;
    public float delayBetweenFallingPlayers { get; init; } = 0.14f;
    /// <summary>
    /// Counted after the climbers have been sent off. The first faller also waits its own 0.14, so
    /// it starts 0.35 + 0.14 = 0.49 seconds later.
    /// </summary>
    public float delayBetweenNextStepAndFallingPlayers { get; init; } = 0.35f;
    /// <summary>
    /// Comes on top of delayBetweenNextStepPlayers: the second climber starts 0.25 + 0.07 = 0.32
    /// seconds after the player, the third after 0.39.
    /// </summary>
    public float secondPlayerMovementDelay { get; init; } = 0.25f;
    public float afterPopupOpensDelay { get; init; } = 0.4f;
    public float additionalDelayForLevelCurtain { get; init; } = 0.4f;

    /// <summary>Rounded down to whole seconds.</summary>
    public float delayBetweenConsecutiveSteps { get; init; }
    public float delayUntilWinPopup { get; init; } = 0.6f;
    public float leafFallingDelay { get; init; } = 0.25f;
    public float UIPanelTweenDuration { get; init; } = 0.6f;
    public float UIPanelStartDelay { get; init; } = 0.3f;
    public float selfNextStepLeafShakeDelay { get; init; } = 0.55f;
}

/// <summary>
/// A beanstalk with a leaf for each step. First it looks as the player last saw it. Then the winners jump to the next leaf, the others fall,
/// and the empty leaf hangs down.
/// </summary>
public sealed partial class CrocLeaderboardView : TournamentBoardView
{
    private readonly CrocLeaderboardViewProperties _crocLeaderboardViewProperties = new();
    private IConfigDefaultsService _configDefaults = null!;
    /// <summary>
    /// _inMovement is true while ShowMovement runs. OnPushReceived waits for it to clear, so that
    /// new data doesn't replace what a running climb still reads.
    /// </summary>
    private bool _inMovement, _hasCurtainBetweenLevels;

    /// <summary>The player has started the jump onto the golden leaf.</summary>
    public event Action? OnTopReached;

    /// <summary>The way to the top has been shown.</summary>
    public event Action? OnWinnerScenarioFinish;

    /// <summary>
    /// Without a state this is an empty list, so counts give 0 and loops do nothing.
    /// </summary>
    private List<LeaderboardUserStateData> Users => Data.LeaderboardStateData?.UsersStates ?? [];

    [Inject]
    public void Construct(IConfigDefaultsService configDefaults) => _configDefaults = configDefaults;

    protected override Task ShowEntries(string tournamentId)
    {
        Listen<TournamentPushReceivedSignal>((TournamentPushReceivedPayload pushed) => OnPushReceived(pushed).Forget(), tournamentId);
        // ShowPlayers takes faces from the front of the list, so sorting first gives the visible
        // places to the highest scores. It also reads the last leaf, which BuildSteps has to
        // provide.
        SortUsers();
        BuildSteps(Data.TargetPoint);
        _hasCurtainBetweenLevels = !_configDefaults.GetToggle("should_skip_curtain");
        var (seen, own) = (Model.LastLeaderboardSeenScore, Data.LeaderboardUserStateData);
        levelsPanelText.SetNonLocalizedText($"{seen}/{Data.TargetPoint}");
        playersPanelText.SetNonLocalizedText($"{CountFrom(seen)}/{Users.Count}");
        ShowLeaves(seen);
        ShowPlayers(seen);
        // Not awaited, so the climb runs on after this method returns. The old step is passed by
        // value, which lets Remember overwrite it in the model at once. A climb that is cut short
        // therefore counts as seen.
        ShowMovement((int)seen, StepOf(own), skipDelay: false).Forget();
        Remember(own);
        return Task.CompletedTask;
    }

    /// <summary>Lets the leaves below this step hang down, since nobody stands on them any more.</summary>
    public void ShowLeaves(long currentStep)
    {
        foreach (var (index, leaf) in stepsEntriesView.Index())
        {
            // The leaf at index 0 belongs to step 1. At step 3, the leaves at 0 and 1 hang down
            // and the one at 2 idles. At step 0 or 1, none hangs.
            if (index < currentStep - 1)
                leaf.Hide();
            else
                leaf.Idle();
        }
        ShowCrowd(currentStep, withPlayer: true);
    }

    /// <summary>
    /// Splits the other users at currentStep: at step 3, scores of 5, 3 and 2 give two climbers and
    /// one fallen. The player is in neither list and is drawn separately.
    /// </summary>
    public void ShowPlayers(long currentStep)
    {
        List<LeaderboardUserStateData> climbing = [.. OthersWhere(user => user.Score >= currentStep)],
            fallen = [.. OthersWhere(user => user.Score < currentStep)];
        // Steps count from 1 and leaves from 0. At step 0, or beyond the last leaf, there is no
        // leaf and the avatars aren't placed here.
        var leaf = currentStep >= 1 && currentStep <= stepsEntriesView.Count ? stepsEntriesView[(int)currentStep - 1] : null;
        leaf?.PutPlayersOnEntry(playersView);
        var own = Player?.PlayerUIInfoData;
        // Before, nobody's animal is known.
        _crowd.Active = true;
        foreach (var (index, face) in _inTheHay.Index())
        {
            face.SceneObject.Active = index < fallen.Count;
            if (index < fallen.Count)
                face.Show(fallen[index].ProfilePicture, fallen[index].AvatarUrl, fallen[index].FrameIndex);
        }
        playersView[0]
            .ShowAvatar(own?.IconID ?? Data.LeaderboardUserStateData?.ProfilePicture ?? 0, own?.SocialAvatarUrl, own?.AvatarFrameIndex ?? 0);
        _clouds.GiveWay([own?.IconID ?? 0, .. climbing.Take(stepsEntriesView[^1].maxPlayersToShow - 1).Select(static other => other.ProfilePicture)]);
        // Other users start at avatar 1, which takes face 0. The modulo repeats faces when there
        // are too few: with 2 fallen users, the hidden avatar 5 gets (5 - 1) % 2 = 0, the first.
        // An empty list is skipped, as the modulo would divide by zero.
        for (var index = 1; index < playersView.Count; index++)
        {
            // A leaf's limit includes the player, hence the strict comparison: with a maximum of
            // 5, avatars 1 to 4 may show. At step 0 that limit doesn't apply.
            var isShown = index <= climbing.Count && (currentStep == 0 || index < leaf?.maxPlayersToShow);
            playersView[index].SceneObject.Active = isShown;
            // Players who are hidden now may climb or fall later.
            if ((isShown || fallen.Count == 0 ? climbing : fallen) is { Count: > 0 } faces)
                ShowAvatar(playersView[index], faces[(index - 1) % faces.Count]);
        }
    }

    /// <summary>
    /// Plays the steps above sourceStep one after another: from 2 to 4, it awaits ShowStep(3) and
    /// then ShowStep(4). However it ends, _inMovement is cleared, or a waiting push would never go
    /// on.
    /// </summary>
    public async Task ShowMovement(int sourceStep, int targetStep, bool skipDelay)
    {
        var timing = _crocLeaderboardViewProperties;
        _inMovement = true;
        try
        {
            // The first wait is 0.4 seconds, or 0.4 + 0.4 = 0.8 if the curtain is in use and the
            // popup has none of these three sources.
            var waitsForCurtain = _hasCurtainBetweenLevels
                && Data.Source is not (LiveOpConst.ContinueWinScreen or LiveOpConst.AreYouSure or LiveOpConst.Restart);
            if (!skipDelay)
                await Seconds(timing.afterPopupOpensDelay + (waitsForCurtain ? timing.additionalDelayForLevelCurtain : 0));
            for (var step = sourceStep; step < targetStep && step <= (Data.LeaderboardUserStateData?.Score ?? 0) + 1; step++)
            {
                await ShowStep(step + 1);
                await Seconds((int)timing.delayBetweenConsecutiveSteps);
            }
            // Looks at the target and not at the steps played, so the finish is also announced
            // when the loop had nothing left to show.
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

    /// <param name="show">The number of players who climb.</param>
    /// <param name="fall">The number of players who fall.</param>
    /// <param name="isPlayerAlive">If true, the player climbs first. Otherwise, the player falls last.</param>
    /// <returns>The climbers and the fallers, as places in the list.</returns>
    public static (List<int> Climbers, List<int> Fallers) ManageAvatars(int show, int fall, bool isPlayerAlive) => isPlayerAlive
        ? ([.. Enumerable.Range(0, show)], [.. Enumerable.Range(show, fall)])
        : ([.. Enumerable.Range(1, show)], [.. Enumerable.Range(show + 1, Math.Max(fall - 1, 0)), 0]);

    /// <summary>
    /// Needs a targetStep from 1 up to the number of leaves, since it indexes them directly. The
    /// avatars are first put on the leaf below, where there is one, so that the jumps start there.
    /// Jumps and falls are only started in turn, and their tasks are collected in moves. The old
    /// leaf can thus drop while avatars are in the air.
    /// </summary>
    public async Task ShowStep(int targetStep)
    {
        inProgressScenario.ExecuteSafe();
        if (targetStep >= 2)
            stepsEntriesView[targetStep - 2].PutPlayersOnEntry(playersView);
        var leaf = stepsEntriesView[targetStep - 1];
        leaf.MakeRoom();
        var isAlive = Data.LeaderboardUserStateData?.Score >= targetStep;
        HandleTextPanels(targetStep, isAlive);
        // Whoever stopped one step below falls now. With scores of 4, 4, 3 and 2 and a targetStep
        // of 4, two climb and one falls, while the last has fallen earlier.
        var fallen = Users.Count(user => user.Score == targetStep - 1);
        // For 3 climbers and 2 fallers, this gives 0, 1, 2 and 3, 4 if the player is alive, but 1,
        // 2, 3 and 4, 0 if not.
        var (climbers, fallers) = ManageAvatars(
            Math.Min(CountFrom(targetStep), leaf.maxPlayersToShow), Math.Min(fallen, leaf.FallingTargets.Length), isAlive);
        foreach (var (index, player) in playersView.Index())
            player.SceneObject.Active = climbers.Contains(index) || fallers.Contains(index);
        List<Task> moves = [];
        await HandleMovingPlayers(targetStep, leaf, moves, climbers);
        await Seconds(_crocLeaderboardViewProperties.delayBetweenNextStepAndFallingPlayers);
        PlaceRibbon(targetStep);
        await HandleFallingPlayers(leaf, moves, fallers);
        await Seconds(_crocLeaderboardViewProperties.leafFallingDelay);
        ShowCrowd(targetStep, isAlive);
        if (targetStep > 1)
            stepsEntriesView[targetStep - 2].Fall();
        await Task.WhenAll(moves);
        // An avatar that is removed ends its task with a result, not with a cancellation, so
        // WhenAll returns normally. This check keeps ShowMovement from going on to the next step.
        Token.ThrowIfCancellationRequested();
    }

    /// <summary>
    /// The counters run beside the jumps. If the player falls, the level counter gets two equal
    /// numbers and Count returns without any effect.
    /// </summary>
    private void HandleTextPanels(int targetStep, bool isPlayerAlive)
    {
        Count(playersPanelText, playersPanelChangeCountScenario, CountFrom(targetStep - 1), CountFrom(targetStep), Users.Count).Forget();
        Count(levelsPanelText, levelsPanelChangeCountScenario, targetStep - 1, isPlayerAlive ? targetStep : targetStep - 1, Data.TargetPoint)
            .Forget();
    }

    /// <summary>
    /// A slot is a place on the leaf and an index is an avatar. They differ when the player has
    /// lost: avatar 1 then takes slot 0.
    /// </summary>
    private async Task HandleMovingPlayers(int step, CrocStepEntryView leaf, List<Task> moves, List<int> indexes)
    {
        var isTop = step == Data.TargetPoint;
        foreach (var (slot, index) in indexes.Index())
        {
            if (index != 0)
                await Seconds(_crocLeaderboardViewProperties.delayBetweenNextStepPlayers);
            // Only two jumps make a sound: the player's own, and one for all others.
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
            // The player falls last and onto the hay, so the other fallers use the leaf's targets
            // from 0 without a gap.
            moves.Add(playersView[index].Fall(index == 0 ? new(OnTheHay, 0) : leaf.FallingTargets[slot]));
            if (index == 0)
                loserScenario.ExecuteSafe();
        }
    }

    /// <summary>
    /// Nobody awaits this task, so it handles the cancellation itself.
    /// </summary>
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
            await Move.Value(
                from, to, _crocLeaderboardViewProperties.UIPanelTweenDuration,
                now => panel.SetNonLocalizedText($"{(int)MathF.Round(now)}/{total}"))
                .For(SceneObject);
        }
        catch (OperationCanceledException)
        {
            // The popup has closed.
        }
    }

    private async Task OnPushReceived(TournamentPushReceivedPayload pushed)
    {
        // A state with fewer than two users is ignored, and the board stays as it is.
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
        Data.LeaderboardUserStateData = pushed.LeaderboardUserStateData;
        SortUsers();
        // Read before Remember changes it, so the new climb starts at the score remembered last.
        var seen = (int)Model.LastLeaderboardSeenScore;
        ShowMovement(seen, StepOf(pushed.LeaderboardUserStateData), skipDelay: true).Forget();
        Remember(pushed.LeaderboardUserStateData);
    }

    /// <summary>The step that the player is shown on. Losers fall on the way to the next step, so they count one more.</summary>
    private static int StepOf(LeaderboardUserStateData? user) => (int)(user?.Score ?? 0) + (user?.IsLoser == true ? 1 : 0);

    /// <summary>
    /// A loser's score is stored without the extra step from StepOf: with a score of 3, the fall is
    /// played as step 4, but 3 is remembered and the fall is marked separately.
    /// </summary>
    private void Remember(LeaderboardUserStateData? user)
    {
        Model.UpdateLeaderboardLastSeenScore(user?.Score ?? 0);
        if (user?.IsLoser == true)
            Model.MarkFallingStepSeen(true);
    }

    private int CountFrom(long step) => Users.Count(user => user.Score >= step);
    private void SortUsers() => Data.LeaderboardStateData?.UsersStates?.Sort(static (one, other) => other.Score.CompareTo(one.Score));
    private IEnumerable<LeaderboardUserStateData> OthersWhere(Func<LeaderboardUserStateData, bool> isWanted) =>
        Users.Where(user => user.LeaderboardUserId != Data.CurrentLeaderboardUserId && isWanted(user));
    private static void ShowAvatar(CrocPlayerView player, LeaderboardUserStateData user) =>
        player.ShowAvatar(user.ProfilePicture, user.AvatarUrl, user.FrameIndex);
    private Task Seconds(float seconds) => Wait.Seconds(seconds, Token);
}
