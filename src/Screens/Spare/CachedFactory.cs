namespace Foundation;

/// <summary>Makes one object for each key, and gives the same again.</summary>
public sealed class CachedFactory<TParam, TValue>(Container _instantiator) : IFactory<TParam, TValue>
    where TParam : notnull where TValue : class
{
    private readonly Dictionary<TParam, TValue> _instances = [];

    public TValue Create(TParam param)
    {
        if (!_instances.TryGetValue(param, out var instance))
            _instances.Add(param, instance = _instantiator.Create<TValue>());
        return instance;
    }
}
