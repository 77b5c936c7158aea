using System.Numerics;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.View;
using Nelvora.Core.Signals;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.HoleGame.Cameras;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Rules;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Levels;
using Quillfen.Nelvora.Common.Common;

namespace Nelvora.Game.HoleGame.Goals;

/// <summary>
/// The indices of the last items to find. Empty while there are more of them, and all if the player hasn't seen any for a long time.
/// </summary>
public sealed class LastGoalsChangedSignal : Signal<IReadOnlyList<int>>;

/// <summary>
/// Gives the last few items of a goal a golden rim, and points the way to the very last ones, so that nobody has to search for them.
/// </summary>
public sealed class LastGoals(IHoleGameItemsView items, BoardCamera camera, CameraTarget? view = null) : GameView, IEachFrame
{
    private const int Few = 6, Scarce = 20;
    private const float SecondsBetween = 0.35f, SecondsToGrow = 0.8f, LongSearch = 1.2f;

    /// <summary>The share of the screen's height up to which the board is visible. Above it are the goals' counters.</summary>
    private const float SeenHeight = 0.81f;

    private readonly HashSet<string> _last = [];
    private readonly List<int> _found = [], _pointedTo = [], _pointedOut = [];
    private HoleGameLevelState? _level;
    private float _wait, _searched;
    private bool _isPlaying, _areScarce;
    private IHoleGameConfiguration? _configuration;

    [Inject]
    public void Receive(IHoleGameConfiguration? configuration = null) => _configuration = configuration;

    public void EachFrame()
    {
        Beckon();
        _wait -= GameHost.Current.Clock.Delta;
        if (_wait > 0 || _level is not { Goals: { } goals } level)
            return;
        _wait = SecondsBetween;
        _found.Clear();
        _found.AddRange((level.IsBonusLevel ? LastCoins(level) : LastOf(level, goals)).Select(static item => item.Index));
        PointOut(_found);
        var left = LeftOf(goals);
        _areScarce = !level.IsBonusLevel && left <= Scarce;
        var wanted = WantedIn(level, goals);
        LeadView(wanted);
        if (_found.Count == 0 || (!level.IsBonusLevel && left > Few))
            LookForMany(wanted);
        PointTo(_found);
    }

    /// <summary>Items that have come into sight since the last call have new views, so all of them are marked again.</summary>
    private void PointOut(List<int> last)
    {
        foreach (var index in _pointedOut.Except(last))
            items.GetSpawnedItem(index)?.PointOut(false);
        foreach (var index in last)
            items.GetSpawnedItem(index)?.PointOut(true);
        _pointedOut.Clear();
        _pointedOut.AddRange(last);
    }

    /// <summary>The last items grow and shrink gently.</summary>
    private void Beckon()
    {
        var board = GameHost.Current.Part<BoardRenderer>();
        board.Beckons = Math.Clamp(board.Beckons + (_areScarce ? 1 : -1) * GameHost.Current.Clock.Delta / SecondsToGrow, 0, 1);
    }

    /// <summary>An item that doesn't fit yet may be in sight, but the player still has to search for the others.</summary>
    private List<HoleGameLevelItemState> WantedIn(HoleGameLevelState level, OrderedDictionary<string, BindableProperty<int>> goals)
    {
        List<HoleGameLevelItemState> open = [.. Open(level).Where(item => level.IsBonusLevel || goals.GetValueOrDefault(item.Id)?.Value > 0)];
        if (open.Exists(Fits))
            open.RemoveAll(item => !Fits(item));
        return open;

        bool Fits(HoleGameLevelItemState item) =>
            _configuration?.GetConfig(item.Id) is not { } config
            || item.GetNeededHoleSize(config, _configuration.ScaleUpMultiplier) <= level.PlayerLevel.Value;
    }

    private void LeadView(List<HoleGameLevelItemState> wanted)
    {
        var hole = GameHost.Current.Part<BoardRenderer>().HoleCenter;
        view?.Wanted = _isPlaying && wanted.Count > 0
            ? wanted.Select(item => items.GetItemPosition(item.Index)).MinBy(place => Vector3.DistanceSquared(place, hole))
            : null;
    }

    private void LookForMany(List<HoleGameLevelItemState> wanted)
    {
        _found.Clear();
        _found.AddRange(wanted.Select(static item => item.Index));
        _searched = !_isPlaying || _found.Exists(IsInSight) ? 0 : _searched + SecondsBetween;
        if (_searched < LongSearch)
            _found.Clear();
    }

    private bool IsInSight(int index) =>
        items.GetSpawnedItem(index)?.IsTrulyVisible == true && camera.ToScreen(items.GetItemPosition(index)).Y < camera.Screen.Y * SeenHeight;

    private IEnumerable<HoleGameLevelItemState> LastOf(HoleGameLevelState level, OrderedDictionary<string, BindableProperty<int>> goals)
    {
        _last.Clear();
        var isNearEnd = LeftOf(goals) <= Few && goals.Values.Any(static left => left.Value < 1);
        foreach (var (id, left) in goals)
        {
            // A goal that only had a few things to begin with needs no search until others are reached and little else is left.
            if (left.Value is > 0 and <= Few && (isNearEnd || level.Items.Values.Any(item => item.Consumed && item.Id == id)))
                _last.Add(id);
        }
        return _last.Count == 0 ? [] : Open(level).Where(item => _last.Contains(item.Id));
    }

    private static int LeftOf(OrderedDictionary<string, BindableProperty<int>> goals) => goals.Values.Sum(static goal => Math.Max(goal.Value, 0));

    /// <summary>A bonus level ends with the last thing on its board. Things that already fly to the hole need no pointer.</summary>
    private HoleGameLevelItemState[] LastCoins(HoleGameLevelState level) =>
        Open(level).Take(Few + 1).ToArray() is { Length: <= Few } few
            ? [.. few.Where(item => items.GetSpawnedItem(item.Index)?.IsInFlight != true)]
            : [];

    private static IEnumerable<HoleGameLevelItemState> Open(HoleGameLevelState level) =>
        level.Items.Values.Where(static item => !item.Consumed && !item.Hidden);

    private void PointTo(List<int> items)
    {
        if (items.SequenceEqual(_pointedTo))
            return;
        _pointedTo.Clear();
        _pointedTo.AddRange(items);
        SignalBus.Get<LastGoalsChangedSignal>().Invoke(_pointedTo);
    }

    protected override void OnEnable()
    {
        Listen<HoleGameLevelStartedSignal>(Begin);
        Listen<HoleGameLevelUnloadSignal>(End);
        Listen<TimeBaseLevelInputDetectedSignal>(() => { _isPlaying = true; });
    }

    private void Begin(HoleGameLevelState level) => _level = level;

    private void End()
    {
        _level = null;
        _searched = 0;
        _isPlaying = false;
        _areScarce = false;
        _pointedTo.Clear();
        _pointedOut.Clear();
        view?.Wanted = null;
    }
}
