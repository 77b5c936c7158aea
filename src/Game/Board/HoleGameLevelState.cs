using Modules.HoleGame.Runtime.ModularSurface.Data;
using Nelvora.Game.HoleGame.Catalogue;
using Quillfen.Nelvora.Common.Common;

namespace Modules.HoleGame.Runtime.Data;

/// <summary>Everything about the running level that its services share.</summary>
public sealed class HoleGameLevelState
{
    private readonly Dictionary<int, HoleGameLevelItemState> _items = [];
    private int _lastItemId;

    /// <summary>By index. Swallowed items stay in it.</summary>
    public IReadOnlyDictionary<int, HoleGameLevelItemState> Items => _items;

    /// <summary>The remaining number of each goal, in the order of the level.</summary>
    public OrderedDictionary<string, BindableProperty<int>>? Goals;
    public BindableProperty<int> PlayerLevel = new();

    /// <summary>The share of the way to the hole's next level.</summary>
    public BindableProperty<float> PlayerXp = new();
    public Dictionary<int, List<int>>? GroupIdToItemsMap, BlockerDependencyGroupIdToItemsMap;
    public List<PreBoosterKind>? ActivePreBoosters;
    public string? SurfaceId;
    public ModularSurfaceData? ModularSurfaceData;
    public int SurfaceRotation;
    public Vector3 SpawnPosition;
    public bool SuperBoosterActive;
    public BindableProperty<bool> SizeIncreaseBoosterActive = new(), CompassBoosterActive = new(), MagnetBoosterActive = new();
    public Dictionary<HoleGameItemPowerType, BindableProperty<bool>> ActivePowers = [];
    public Dictionary<HoleGameItemPowerType, BindableProperty<TimeSpan>> PowersTimeRemaining = [];

    /// <summary>In whole seconds.</summary>
    public BindableProperty<TimeSpan> TimeLeft = new();

    /// <summary>The level's remaining seconds, as shown.</summary>
    public BindableProperty<float> SmallestRemainingTime = new();
    public BindableProperty<int> Stars = new() { Value = 3 };

    /// <summary>In seconds.</summary>
    public float LevelDuration;
    public bool IsRecoveryMode, IsBonusLevel;

    /// <summary>True from a loss until the player goes on. Goals that arrive meanwhile don't win the level yet.</summary>
    public bool IsLost;

    /// <summary>True if all goals are reached. Things that are swallowed afterwards can't change that.</summary>
    public bool HasWon => !IsBonusLevel && Goals is { Count: > 0 } goals && goals.Values.All(static left => left.Value < 1);
    public bool IsEmpty => _items.Values.All(static item => item.Consumed || item.Hidden);

    public void AddItem(HoleGameLevelItemState item)
    {
        item.Index = AllocateNextItemId();
        _items.Add(item.Index, item);
    }

    /// <summary>An index for something that is no item of the level.</summary>
    public int AllocateNextItemId() => _lastItemId++;
}
