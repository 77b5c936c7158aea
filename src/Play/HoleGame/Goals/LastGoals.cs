using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.View;
using Nelvora.Game.HoleGame.Signals;
using Quillfen.Nelvora.Common.Common;

namespace Nelvora.Game.HoleGame.Goals;

/// <summary>Gives the last few items of a goal a golden rim.</summary>
public sealed class LastGoals(IHoleGameItemsView items) : GameView, IEachFrame
{
    private const int Few = 6;
    private const float SecondsBetween = 0.35f;

    private readonly List<int> _pointedOut = [];
    private HoleGameLevelState? _level;
    private float _wait;

    public void EachFrame()
    {
        _wait -= GameHost.Current.Clock.Delta;
        if (_wait > 0 || _level is not { Goals: not null } level)
            return;
        _wait = SecondsBetween;
        PointOut([.. (level.IsBonusLevel ? LastCoins(level) : LastOf(level, level.Goals)).Select(static item => item.Index)]);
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

    private static IEnumerable<HoleGameLevelItemState> LastOf(HoleGameLevelState level, OrderedDictionary<string, BindableProperty<int>> goals)
    {
        var isNearEnd = goals.Values.Sum(static goal => Math.Max(goal.Value, 0)) <= Few && goals.Values.Any(static left => left.Value < 1);
        // A goal that only had a few things to begin with needs no mark until others are reached and little else is left.
        HashSet<string> last = [.. goals
            .Where(goal => goal.Value.Value is > 0 and <= Few
                && (isNearEnd || level.Items.Values.Any(item => item.Consumed && item.Id == goal.Key)))
            .Select(static goal => goal.Key)];
        return last.Count == 0 ? [] : Open(level).Where(item => last.Contains(item.Id));
    }

    /// <summary>A bonus level ends with the last thing on its board.</summary>
    private static HoleGameLevelItemState[] LastCoins(HoleGameLevelState level) =>
        Open(level).Take(Few + 1).ToArray() is { Length: <= Few } few ? few : [];

    private static IEnumerable<HoleGameLevelItemState> Open(HoleGameLevelState level) =>
        level.Items.Values.Where(static item => !item.Consumed && !item.Hidden);

    protected override void OnEnable()
    {
        Listen<HoleGameLevelStartedSignal>((HoleGameLevelState level) => { _level = level; });
        Listen<HoleGameLevelUnloadSignal>(() =>
        {
            _level = null;
            _pointedOut.Clear();
        });
    }
}
