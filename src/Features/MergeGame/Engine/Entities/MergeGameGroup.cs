namespace Quillfen.Nelvora.MergeGameEngine.Runtime;

/// <summary>
/// The entities that match a condition now. A new one takes the place of the one that left last, or else goes to the end. Rules that
/// take the first entity rely on this order.
/// </summary>
public sealed class MergeGameGroup
{
    private readonly List<MergeGameEntity?> _places = [];
    private readonly Stack<int> _left = [];
    private readonly Dictionary<MergeGameEntity, int> _placeOf = [];

    public int Count => _placeOf.Count;

    /// <summary>Called for each entity that begins to match, even if it stops matching again.</summary>
    public event Action<MergeGameEntity>? Joined;

    public MergeGameEntity? GetFirstElement(Func<MergeGameEntity, bool>? condition = null) =>
        _places.Find(entity => entity != null && condition?.Invoke(entity) != false);

    /// <summary>Returns a new list, so that rules can change the group while they go through it.</summary>
    public List<MergeGameEntity> GetEntitiesList(Func<MergeGameEntity, bool>? condition = null)
    {
        var entities = new List<MergeGameEntity>(Count);
        foreach (var entity in _places)
        {
            if (entity != null && condition?.Invoke(entity) != false)
                entities.Add(entity);
        }
        return entities;
    }

    public MergeGameEntity? GetCellAtPosition(BoardElementPosition position) =>
        GetFirstElement(entity => entity.isCell && entity.position.Position == position);
    public MergeGameEntity? GetItemAtPosition(BoardElementPosition position) =>
        GetFirstElement(entity => entity.isItem && entity.position.Position == position);

    internal void Join(MergeGameEntity entity)
    {
        if (_left.TryPop(out var place))
        {
            _places[place] = entity;
        }
        else
        {
            place = _places.Count;
            _places.Add(entity);
        }
        _placeOf.Add(entity, place);
        Joined?.Invoke(entity);
    }

    internal void Leave(MergeGameEntity entity)
    {
        _placeOf.Remove(entity, out var place);
        _places[place] = null;
        _left.Push(place);
    }
}
