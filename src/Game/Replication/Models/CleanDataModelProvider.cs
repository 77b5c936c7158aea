namespace Quillfen.Nelvora.States;

/// <summary>Fresh models, so that what the backend holds can be looked at without touching the player's.</summary>
public sealed class CleanDataModelProvider : IDataModelProvider
{
    private readonly Dictionary<Type, object> _models = [];

    public object? Get(Type type)
    {
        if (!_models.TryGetValue(type, out var model))
            _models.Add(type, model = Activator.CreateInstance(type)!);
        return model;
    }

    public void Save(Type type)
    {
    }

    public void Clear() => _models.Clear();
}

/// <summary>A state service's view: its own models and no others.</summary>
public sealed record ScopedDataModelProvider(IDataModelProvider Provider, HashSet<Type> Scope) : IDataModelProvider
{
    public object? Get(Type type) => Scope.Contains(type) ? Provider.Get(type) : throw Outside("accessing", type);

    public void Save(Type type) => (Scope.Contains(type) ? Provider : throw Outside("saving", type)).Save(type);

    private TypeAccessException Outside(string deed, Type type) =>
        new($"Tried {deed} data model {type.FullName} while its not in scope.{string.Join(',', Scope.Select(model => model.FullName))}");
}
