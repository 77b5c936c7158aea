using Nelvora.Engine.Scenes;

namespace Core.ObjectPool;

/// <summary>One kind of pooled object. If it has no id, the name of its template is used.</summary>
public sealed record ObjectPoolElement<T> where T : class, IPart
{
    public string id = "";
    public required T Template { get; init; }
    public int InitialAmount { get; init; }

    internal string Key => string.IsNullOrEmpty(id) ? Template.Whole.Name : id;
}

public interface IObjectPoolContextConfiguration<T> where T : class, IPart
{
    string Id { get; }

    /// <summary>Has no effect, since every component gets its services anyway.</summary>
    bool UseInjection { get; }

    /// <summary>Warming up makes the initial amounts at once; otherwise copies are made when they are asked for.</summary>
    bool PoolIsWarmOnStart { get; }
    bool ActivateOnGet { get; }
    List<ObjectPoolElement<T>> PoolElements { get; }

    /// <summary>Whether an object that comes back keeps its place in the world.</summary>
    bool WorldPositionStays => true;
}

public record ObjectPoolConfiguration<T> : IObjectPoolContextConfiguration<T> where T : class, IPart
{
    public required string Id { get; init; }
    public bool UseInjection { get; init; }
    public bool PoolIsWarmOnStart { get; init; }
    public bool ActivateOnGet { get; init; }
    public List<ObjectPoolElement<T>> PoolElements { get; init; } = [];
    public bool WorldPositionStays { get; init; } = true;
}

/// <summary>A configuration that an installer binds: its pool is there from the start.</summary>
public abstract record ObjectPoolContextConfigurationBase : ObjectPoolConfiguration<SceneObject>;

public sealed record ObjectPoolContextConfiguration : ObjectPoolContextConfigurationBase;

/// <summary>Which view shows a kind of thing, and below which object.</summary>
public record DisplayTypeViewProviderData<T>
{
    public int displayType;
    public T? viewTemplate;
    public SceneObject? parent;
}
