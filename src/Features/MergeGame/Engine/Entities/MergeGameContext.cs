namespace Quillfen.Nelvora.MergeGameEngine.Runtime;

/// <summary>All entities of one board. None is ever removed: those that have left the board are marked as destroyed.</summary>
public sealed class MergeGameContext
{
    private readonly List<MergeGameEntity> _entities = [];
    private readonly Dictionary<MergeGameMatcher, MergeGameGroup> _groups = [];

    public IReadOnlyList<MergeGameEntity> Entities => _entities;

    /// <summary>Cells and items share their numbers, which begin with 1.</summary>
    public int LastEntityId { get; internal set; }

    public int GetNextId() => ++LastEntityId;

    public MergeGameEntity CreateEntity()
    {
        var entity = new MergeGameEntity(this, _entities.Count);
        _entities.Add(entity);
        return entity;
    }

    /// <summary>Copies everything from another entity, except its number.</summary>
    public void CreateEntity(MergeGameEntity saved)
    {
        var entity = CreateEntity();
        foreach (var index in Enum.GetValues<MergeGameComponentsLookup>())
        {
            if (saved.Find(index) is { } component)
                entity.Add(component);
            else if (saved.Has(index))
                entity.Mark(index, true);
        }
    }

    /// <summary>Returns the group for a condition. Equal conditions share one group.</summary>
    public MergeGameGroup GetGroup(MergeGameMatcher matcher)
    {
        if (_groups.TryGetValue(matcher, out var group))
            return group;
        _groups[matcher] = group = new MergeGameGroup();
        foreach (var entity in _entities)
        {
            if (matcher.Matches(entity.Components))
                group.Join(entity);
        }
        return group;
    }

    internal void OnChanged(MergeGameEntity entity, uint before)
    {
        foreach (var (matcher, group) in _groups)
        {
            var (was, isNow) = (matcher.Matches(before), matcher.Matches(entity.Components));
            if (isNow && !was)
                group.Join(entity);
            else if (was && !isNow)
                group.Leave(entity);
        }
    }
}
