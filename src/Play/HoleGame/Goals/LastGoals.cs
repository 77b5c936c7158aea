using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.View;
using Nelvora.Core.Signals;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.HoleGame.Look;
using Nelvora.Game.HoleGame.Signals;

namespace Nelvora.Game.HoleGame.Goals;

/// <summary>The last few of a goal sparkle: nobody has to search for them.</summary>
public sealed class LastGoals(IHoleGameItemsView items) : GameView, IEachFrame
{
    private const int Few = 5;
    private const float SecondsBetween = 0.35f, Smallest = 0.7f;

    private readonly Dictionary<string, int> _atFirst = [];
    private readonly HashSet<string> _last = [];
    private HoleGameLevelState? _level;
    private float _wait;

    public void EachFrame()
    {
        _wait -= GameHost.Current.Clock.Delta;
        if (_wait > 0 || _level is not { Goals: { } goals } level)
            return;
        _wait = SecondsBetween;
        _last.Clear();
        foreach (var (id, left) in goals)
        {
            _atFirst.TryAdd(id, left.Value);
            // A goal of which there were only a few to begin with is no search.
            if (left.Value is > 0 and <= Few && left.Value < _atFirst[id])
                _last.Add(id);
        }
        if (_last.Count == 0)
            return;
        foreach (var item in level.Items.Values)
        {
            if (!item.Consumed && !item.Hidden && _last.Contains(item.Id))
                Sparkle(item.Index);
        }
    }

    protected override void OnEnable()
    {
        Listen<HoleGameLevelStartedSignal>(Begin);
        Listen<HoleGameLevelUnloadSignal>(End);
    }

    private void Begin(HoleGameLevelState level) => _level = level;

    private void End()
    {
        _level = null;
        _atFirst.Clear();
    }

    private void Sparkle(int index)
    {
        if (items.GetSpawnedItem(index) is not { } item)
            return;
        var (box, effects) = (item.RendererBounds, GameHost.Current.Part<BoardRenderer>().Effects);
        var size = MathF.Max(MathF.Max(box.Extents.X, box.Extents.Z), Smallest);
        effects.Burst(box.Center with { Y = 0.1f }, Bursts.Ripple, size);
        effects.Burst(box.Center, Bursts.Sparkle, size);
    }
}
