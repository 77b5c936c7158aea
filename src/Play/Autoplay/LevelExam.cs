using Modules.Booster.Scripts;
using Modules.HoleGame.Runtime.Controllers;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.HoleGame.Runtime.Serialization;
using Modules.HoleGame.Runtime.View;
using Modules.Prebooster;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Storage;
using Nelvora.Game.HoleGame.Boosters;
using Nelvora.Game.HoleGame.Composing;
using Nelvora.Game.HoleGame.Hole;
using Nelvora.Game.HoleGame.Levels;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.StartUp;
using Nelvora.Game.Streaks;
using Newtonsoft.Json;
using Quillfen.Nelvora.Configuration;
using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Nelvora.Game.Autoplay;

/// <summary>How a level went: won, or lost with a reason and what was left to do.</summary>
/// <param name="Share">How much of all that had to be swallowed.</param>
public readonly record struct ExamResult(bool IsWon, HoleGameLoseReason? Reason, float Seconds, int Limit, float Share, string Left)
{
    public override string ToString() => IsWon
        ? $"won in {Seconds:0} s of {Limit}, {Seconds / Limit:P0}"
        : $"lost ({Reason?.ToString() ?? "stuck"}) after {Seconds:0} s of {Limit} with {Share:P0} of the goals; left: {Left}";
}

/// <summary>What a scripted player takes into a level.</summary>
public enum Luggage
{
    None,

    /// <summary>What players have who keep winning: a faster hole, and all presents of their streak.</summary>
    Streak,

    /// <summary>Everything that players can choose, and a magnet at once.</summary>
    Boosters,
}

/// <summary>Plays levels as in the real game, but without a window. One hand knows the way, the other wanders; both only touch the screen.</summary>
public sealed class LevelExam : IDisposable
{
    private const float Frame = 1 / 60f;

    /// <summary>Many levels contain random events, so the middle result of this many tries counts.</summary>
    private const int Tries = 3;

    private readonly Listeners _signals = new();
    private readonly GameHost _host = new();
    private readonly string _folder;
    private readonly int _chances;

    /// <summary>A data folder of its own, so that the exam doesn't touch the player's.</summary>
    private readonly PassingFolder _data = new();
    private HoleGameLoseReason? _lost;
    private bool _isWon;

    private static Container Services => NelvoApplication.RootContainer;

    /// <param name="chances">What happens by chance in the levels happens again with the same number.</param>
    public LevelExam(int chances = 1)
    {
        _chances = chances;
        GameParts.MakeKnown();
        _host.Failed += Log.Exception;
        _host.Part<GameFolders>().Use(_data.Path);
        GameScenes.Define(_host, static () => new SceneObject("exam").Add(new SoundManager().SceneObject));
        Core.StartUp.StartUp.HookInto(_host);
        _host.Start();
        // Files are read on other threads. That takes real time, and more on a busy machine.
        if (!SpinWait.SpinUntil(HasStarted, TimeSpan.FromMinutes(5)))
            throw new TimeoutException("the game didn't start");
        // The presents of a streak do what the configuration says.
        var shipped = Services.Resolve<IReadOnlyConfigurationResolver>().AdminConfiguration!;
        SignalBus.Get<UpdateAdminOnlyRuntimeDataSignal>().Invoke(shipped);
        SignalBus.Get<LoadingFinishedSignal>().Invoke();
        _folder = Path.Combine(_host.Part<GameFolders>().Content, "levels");
        _signals.Listen<HoleGameGoalsReachedSignal>(Win);
        _signals.Listen<HoleGameLostSignal>(Lose);
    }

    public void Dispose()
    {
        _signals.End();
        // Signals outlive a host: services that still listened would hear the next one.
        var isOver = NelvoApplication.Shutdown();
        SpinWait.SpinUntil(() =>
        {
            _host.RunFrame(Frame);
            return isOver.IsCompleted;
        }, TimeSpan.FromSeconds(60));
        _host.Dispose();
        _data.Dispose();
    }

    /// <summary>Finds out how long the level takes, which time limit it should have, and how a player fares who doesn't know the way.</summary>
    /// <param name="setsClock">The level is tried by the clock that it should have, and not by its own.</param>
    public LevelVerdict Judge(int number, bool setsClock = false)
    {
        var (clock, isBonus) = LevelList.Find(_folder, number);
        var (usual, streak) = (TryOften(Luggage.None), isBonus ? (ExamResult?)null : TryOften(Luggage.Streak));
        var fair = usual.IsWon ? LevelClocks.SecondsFor(number, isBonus, usual.Seconds) : clock;
        var limit = setsClock ? fair : clock;
        var boosted = isBonus ? (ExamResult?)null : Try(number, limit: limit, luggage: Luggage.Boosters);
        return new LevelVerdict(number, usual, limit, fair, streak, boosted, Try(number, seed: number, limit: limit));

        ExamResult TryOften(Luggage luggage) => Enumerable.Range(_chances, Tries)
            .Select(chances => Try(number, limit: LevelClocks.Longest, chances: chances, luggage: luggage))
            .OrderBy(static result => result.IsWon ? result.Seconds : float.MaxValue)
            .ElementAt(Tries / 2);
    }

    /// <summary>Plays a level once. With a seed, the hand wanders.</summary>
    /// <param name="limit">Replaces the level's own time limit.</param>
    public ExamResult Try(int number, int? seed = null, int? limit = null, int? chances = null, Luggage luggage = Luggage.None)
    {
        var (clock, isBonus) = LevelList.Find(_folder, number);
        var (game, seconds) = (Services.Resolve<IHoleGameController>(), limit ?? clock);
        _isWon = false;
        _lost = null;
        GameRandom.Shared.Seed((chances ?? _chances) * 1000 + number);
        var layout = Load(number);
        if (luggage == Luggage.Boosters)
            Fill(Services.Resolve<IPreBoosterProviderContainer>());
        game.StartLevel(layout, seconds, 10, number, isBonus);
        _host.Run(0.5f);
        if (luggage == Luggage.Boosters)
            Services.Resolve<IHoleGameBoosterController>().TryUseBooster(BoosterType.Magnet, 0);
        else if (luggage == Luggage.Streak)
            BringStreak(game, game.LevelView!);
        var (begin, toDo) = (_host.Clock.Now, CountLeft(game.CurrentLevelState!));
        var hand = LevelHand.For(_host, seed is { } chance ? new Random(chance) : null)!;
        hand.Play(() => _isWon || _lost != null).Forget();
        while (!_isWon && _lost == null && _host.Clock.Now - begin < seconds * 1.5f)
            _host.RunFrame(Frame);
        var result = new ExamResult(
            _isWon, _lost, (float)(_host.Clock.Now - begin), seconds,
            1 - CountLeft(game.CurrentLevelState!) / (float)toDo, LeftIn(game.CurrentLevelState!));
        _lost ??= HoleGameLoseReason.TimeOver;
        _host.Run(0.5f);
        game.DeinitializeLevel();
        _host.Run(0.1f);
        return result;
    }

    internal static void Fill(IPreBoosterProviderContainer bag)
    {
        bag.InitializePreBoosterLookUp([.. PreboosterInventoryService.Kinds]);
        foreach (var kind in PreboosterInventoryService.Kinds)
            bag.Add(kind, PreBoosterSource.Inventory);
    }

    private static void BringStreak(IHoleGameController game, HoleGameLevelView shown)
    {
        game.CurrentLevelState!.SuperBoosterActive = true;
        ((HoleGamePlayerView)shown.PlayerView).PlayerTouchMovement.SetSuperBoosterSpeedMultiplier(
            Services.Resolve<ISuperBoosterService>().SuperBoosterSpeederConfigData!.SpeedMultiplier);
        foreach (var kind in Services.Resolve<ILevelWinStreakService>().GetStepRewards()[^1].PreBoosters)
        {
            var present = game.CreateExternalItem(
                HoleGameWinStreakController.ItemOf(kind), shown.PlayerView.PlayerPosition + Vector3.UnitY, Quaternion.Identity, 1,
                isDynamicItem: false, isInLevelReward: false, isInFlight: false);
            shown.ItemsView.ConsumeItemManually(present.ItemIndex);
        }
    }

    /// <summary>Returns how much is left to swallow. In a bonus level, that is everything on the board.</summary>
    private static int CountLeft(HoleGameLevelState state) => state.IsBonusLevel
        ? state.Items.Values.Count(static item => !item.Consumed && !item.Hidden)
        : state.Goals?.Values.Sum(static left => Math.Max(left.Value, 0)) ?? 0;

    private static string LeftIn(HoleGameLevelState state) =>
        $"{string.Join(", ", state.Goals?.Where(goal => goal.Value.Value > 0).Select(goal => $"{goal.Value.Value} {goal.Key}") ?? [])} (size {state.PlayerLevel.Value + 1})";

    private bool HasStarted()
    {
        _host.RunFrame(0.02f);
        return GameScenes.IsInGame(_host);
    }

    private HoleGameLevelLayout Load(int number)
    {
        var file = Path.Combine(_folder, LevelBook.FileOf(number));
        var level = (HoleGameBoardLayoutData)new HoleGameLayoutDataSerializer(Services.Resolve<ILogger>(), 1, 2)
            .Deserialize(number, JsonConvert.DeserializeObject<HoleGameLevelData>(File.ReadAllText(file)));
        Services.Resolve<IHoleGameAssetsPreloadService>().PreloadLevelsAsync(new() { [number] = level }, default).Forget();
        return level.HoleGameLayout!;
    }

    private void Win(float secondsUntilWinScreen) => _isWon = true;
    private void Lose(HoleGameLoseReason reason) => _lost = reason;
}
