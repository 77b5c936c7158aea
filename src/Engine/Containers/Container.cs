namespace Nelvora.Engine.Containers;

/// <summary>
/// Makes the game's services and hands them to each other. Bindings keep their order: it is the order of eager creation,
/// of ticks, of lists and of disposal.
/// </summary>
public sealed partial class Container : IServiceProvider, IDisposable
{
    private readonly Lock _lock = new();
    private readonly List<Binding> _bindings = [];
    private readonly Dictionary<Type, List<Binding>> _byContract = [];
    private readonly Dictionary<Type, (object Instance, Binding Origin)> _singles = [];
    private readonly HashSet<object> _created = new(ReferenceEqualityComparer.Instance);
    private bool _isIndexStale = true;

    public Container() => BindInstance(this);

    /// <summary>Grows with each binding.</summary>
    public int Version { get; private set; }
    public bool IsDisposed { get; private set; }

    /// <summary>Makes what is required but not bound, as a single. The game has none: there, a forgotten binding is an error.</summary>
    public Func<Type, object?>? Substitute { get; set; }

    public Binding Bind<T>() where T : class => Bind(typeof(T));
    public Binding Bind(Type type) => Add(new Binding(this, type));

    /// <summary>The instance stays the caller's: it is never disposed here.</summary>
    public Binding BindInstance<T>(T instance) where T : class => BindInstance(typeof(T), instance);

    /// <summary>The same for an object whose class is only known at run time.</summary>
    public Binding BindInstance(Type type, object instance) => Add(new Binding(this, type) { Instance = instance });

    public Binding BindMethod<T>(Func<Container, T> create) where T : class =>
        Add(new Binding(this, typeof(T)) { Maker = create });

    public bool IsBound<T>(object? id = null) => IsBound(typeof(T), id);

    public bool IsBound(Type contract, object? id = null)
    {
        lock (_lock)
            return Matches(contract, id, consumer: null).Count > 0;
    }

    /// <summary>Creates what was bound as eager, in binding order. Once, after all installers.</summary>
    public void CreateEager()
    {
        lock (_lock)
        {
            foreach (var binding in _bindings.ToArray())
            {
                if (binding.IsEager)
                    ObjectOf(binding, binding.Type);
            }
        }
    }

    /// <summary>Disposes what was created here, in binding order, then forgets everything.</summary>
    public void Dispose()
    {
        lock (_lock)
        {
            if (IsDisposed)
                return;
            IsDisposed = true;
            var errors = new List<Exception>();
            foreach (var binding in _bindings)
            {
                if (_singles.TryGetValue(binding.Type, out var single))
                    DisposeOf(single.Instance, errors);
            }
            // An open generic has one for each type that it was asked for.
            foreach (var (instance, _) in _singles.Values)
                DisposeOf(instance, errors);
            _bindings.Clear();
            _byContract.Clear();
            _singles.Clear();
            _created.Clear();
            if (errors.Count > 0)
                throw new AggregateException("some services could not be disposed", errors);
        }
    }

    internal void BindingChanged()
    {
        lock (_lock)
        {
            _isIndexStale = true;
            Version++;
        }
    }

    private Binding Add(Binding binding)
    {
        lock (_lock)
        {
            ObjectDisposedException.ThrowIf(IsDisposed, this);
            _bindings.Add(binding);
            BindingChanged();
            return binding;
        }
    }

    private void DisposeOf(object instance, List<Exception> errors)
    {
        if (instance is not IDisposable disposable || !_created.Remove(instance))
            return;
        try
        {
            disposable.Dispose();
        }
        catch (Exception error)
        {
            errors.Add(error);
        }
    }

    /// <summary>The bindings of a contract, in binding order; one that is made for this consumer hides the common ones.</summary>
    private List<Binding> Matches(Type contract, object? id, Type? consumer)
    {
        if (_isIndexStale)
            Index();
        var found = new List<Binding>();
        Collect(contract, id, consumer, found);
        if (found.Count == 0 && contract.IsConstructedGenericType)
            Collect(contract.GetGenericTypeDefinition(), id, consumer, found);
        if (consumer != null && found.Any(binding => binding.Consumer != null))
            found.RemoveAll(binding => binding.Consumer == null);
        return found;
    }

    private void Collect(Type contract, object? id, Type? consumer, List<Binding> found)
    {
        if (!_byContract.TryGetValue(contract, out var candidates))
            return;
        foreach (var binding in candidates)
        {
            if (Equals(binding.Id, id) && (binding.Consumer == null || binding.Consumer == consumer))
                found.Add(binding);
        }
    }

    private void Index()
    {
        _byContract.Clear();
        foreach (var binding in _bindings)
        {
            foreach (var contract in binding.Contracts.Count == 0 ? [binding.Type] : binding.Contracts.Distinct())
            {
                if (!_byContract.TryGetValue(contract, out var list))
                    _byContract.Add(contract, list = []);
                list.Add(binding);
            }
        }
        _isIndexStale = false;
    }
}
