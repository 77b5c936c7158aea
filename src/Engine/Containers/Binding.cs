namespace Nelvora.Engine.Containers;

internal enum Lifetime
{
    Transient,
    /// <summary>All single bindings of a class share one object.</summary>
    Single,
}

/// <summary>
/// One line of an installer. Without contracts, the class is bound to itself. Without a lifetime, each request creates a new instance.
/// </summary>
public sealed class Binding
{
    private readonly Container _container;

    internal Binding(Container container, Type type) => (_container, Type) = (container, type);

    internal Type Type { get; }
    internal List<Type> Contracts { get; } = [];
    internal Lifetime Lifetime { get; private set; }
    internal bool IsEager { get; private set; }
    internal object[] Arguments { get; private set; } = [];
    internal object? Id { get; private set; }
    internal Type? Consumer { get; private set; }
    internal Func<Container, object>? Maker { get; init; }
    internal object? Instance { get; init; }
    internal bool IsSealed { get; set; }

    public Binding As<TContract>() => As(typeof(TContract));

    public Binding As(Type contract)
    {
        if (!Fits(contract))
            throw new ContainerException($"{Type.Name} is no {contract.Name}");
        return Change(() => Contracts.Add(contract));
    }

    /// <summary>All interfaces of the class except IDisposable, since the container does the disposing.</summary>
    public Binding AsInterfaces() =>
        Change(() => Contracts.AddRange(
            Type.GetInterfaces().Where(contract => contract != typeof(IDisposable) && contract != typeof(IAsyncDisposable))));

    public Binding AsSelf() => Change(() => Contracts.Add(Type));
    public Binding Single() => Change(() => Lifetime = Lifetime.Single);
    public Binding Transient() => Change(() => Lifetime = Lifetime.Transient);

    /// <summary>Made when all installers have run, in binding order.</summary>
    public Binding Eager() => Change(() => IsEager = true);
    public Binding WithId(object id) => Change(() => Id = id);
    public Binding OnlyFor<TConsumer>() => Change(() => Consumer = typeof(TConsumer));

    public Binding WithArguments(params object[] arguments)
    {
        if (arguments.Any(argument => argument is null))
            throw new ContainerException($"an argument of {Type.Name} is null: wrap it in a record");
        return Change(() => Arguments = arguments);
    }

    private bool Fits(Type contract) =>
        contract.IsAssignableFrom(Type)
        || (contract.IsGenericTypeDefinition && (Type.GetInterfaces().Any(one => one.IsGenericType && one.GetGenericTypeDefinition() == contract)
            || Type == contract));

    private Binding Change(Action change)
    {
        if (IsSealed)
            throw new ContainerException($"the binding of {Type.Name} is in use: finish its line before anything is resolved, or use BindMethod");
        change();
        _container.BindingChanged();
        return this;
    }
}
