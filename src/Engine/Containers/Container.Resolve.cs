/*
 * Answers requests for a contract by looking up matching bindings and turning each into an object:
 * a stored instance, a shared single or a new transient. Find wants exactly one match and
 * otherwise falls back to lists, Lazy, a default or a substitute, while ResolveAll accepts any
 * number. Construction calls Find again for dependencies, which works under _lock because a thread
 * may enter a lock it already holds.
 */
using System.Collections;

namespace Nelvora.Engine.Containers;

public sealed partial class Container
{
    /// <summary>
    /// Types under construction, newest on top. Changed only while _lock is held, since one stack
    /// serves all threads.
    /// </summary>
    private readonly Stack<Type> _path = new();

    public T Resolve<T>(object? id = null) where T : class => (T)Resolve(typeof(T), id);
    public object Resolve(Type contract, object? id = null) => Find(new(contract, id), consumer: null)!;
    public T? TryResolve<T>(object? id = null) where T : class => (T?)Find(new(typeof(T), id, MayBeMissing: true), consumer: null);
    public T[] ResolveAll<T>(object? id = null) where T : class => [.. ResolveAll(typeof(T), id, consumer: null).Cast<T>()];
    object? IServiceProvider.GetService(Type type) => Find(new(type, Id: null, MayBeMissing: true), consumer: null);

    /// <summary>Makes an object of a class that need not be bound. The arguments fill the parameters that they fit.</summary>
    public T Create<T>(params object[] arguments) where T : class => (T)Create(typeof(T), arguments);

    /// <summary>
    /// The class itself is not looked up among the bindings, only its parameters are. The result is
    /// not added to _created.
    /// </summary>
    public object Create(Type type, params object[] arguments)
    {
        lock (_lock)
            return Construct(type, arguments);
    }

    /// <summary>Calls the marked methods of an object that was made elsewhere.</summary>
    public void Inject(object existing, params object[] arguments)
    {
        lock (_lock)
        {
            foreach (var method in TypePlan.For(existing.GetType()).Methods)
                method.Call.Invoke(existing, Fill(method.Wants, existing.GetType(), arguments).AsSpan());
        }
    }

    private object? Find(TypePlan.Want want, Type? consumer)
    {
        lock (_lock)
        {
            ObjectDisposedException.ThrowIf(IsDisposed, this);
            var matches = Matches(want.Type, want.Id, consumer);
            // A direct binding wins over the special forms, so a bound List<T> is returned as it
            // is instead of being gathered from the bindings of T.
            if (matches.Count == 1)
                return ObjectOf(matches[0], want.Type);
            if (matches.Count > 1)
                throw Failure($"{matches.Count} bindings fit {NameOf(want.Type)}{For(consumer)}: ask for all, or give them ids");
            // Special forms come before the default, so an optional list parameter gets a list,
            // empty if nothing is bound, and not its default.
            return FindSpecial(want, consumer) ?? (want.IsOptional ? want.Default : SubstituteFor(want.Type, consumer));
        }
    }

    private object SubstituteFor(Type contract, Type? consumer)
    {
        var made = Substitute?.Invoke(contract) ?? throw Failure($"Nothing is bound to {NameOf(contract)}{For(consumer)}.");
        // Bound so that later requests for the contract can find this object instead of asking for
        // another substitute.
        BindInstance(contract, made);
        return made;
    }

    /// <summary>Lists of all bindings, and objects that are resolved when they are first used.</summary>
    private object? FindSpecial(TypePlan.Want want, Type? consumer)
    {
        // Must precede the generic check, because an array type is not a constructed generic type
        // and would be turned away there.
        if (want.Type.IsArray)
            return ListOf(want.Type.GetElementType()!, want.Id, consumer, asArray: true);
        if (!want.Type.IsConstructedGenericType)
            return null;
        var shape = want.Type.GetGenericTypeDefinition();
        var inner = want.Type.GetGenericArguments()[0];
        if (shape == typeof(List<>) || shape == typeof(IList<>) || shape == typeof(IReadOnlyList<>) || shape == typeof(IEnumerable<>)
            || shape == typeof(IReadOnlyCollection<>) || shape == typeof(ICollection<>))
            return ListOf(inner, want.Id, consumer, asArray: false);
        return shape == typeof(Lazy<>)
            ? Activator.CreateInstance(typeof(Later<>).MakeGenericType(inner), this, want.Id, consumer)
            : null;
    }

    /// <summary>
    /// Find runs when Value is first read, usually after the constructors on the path have
    /// finished, which is how Lazy breaks a cycle. Reading Value inside the constructor brings the
    /// cycle back. Lazy runs the function once and keeps its outcome, even an exception.
    /// </summary>
    private sealed class Later<T>(Container container, object? id, Type? consumer)
        : Lazy<T>(() => (T)container.Find(new(typeof(T), id), consumer)!);

    private object ListOf(Type element, object? id, Type? consumer, bool asArray)
    {
        var objects = ResolveAll(element, id, consumer);
        if (asArray)
        {
            // Built with the real element type, since an object[] could not be passed to a
            // parameter of type T[].
            var array = Array.CreateInstance(element, objects.Count);
            ((ICollection)objects).CopyTo(array, 0);
            return array;
        }
        var list = (IList)Activator.CreateInstance(typeof(List<>).MakeGenericType(element))!;
        foreach (var one in objects)
            list.Add(one);
        return list;
    }

    private List<object> ResolveAll(Type contract, object? id, Type? consumer)
    {
        lock (_lock)
        {
            ObjectDisposedException.ThrowIf(IsDisposed, this);
            var objects = new List<object>();
            // Two single bindings of one class yield the same object, which is listed once.
            // Comparing by reference keeps distinct objects that are merely equal, such as
            // records.
            var seen = new HashSet<object>(ReferenceEqualityComparer.Instance);
            foreach (var binding in Matches(contract, id, consumer))
            {
                var found = ObjectOf(binding, contract);
                if (seen.Add(found))
                    objects.Add(found);
            }
            return objects;
        }
    }

    private object ObjectOf(Binding binding, Type contract)
    {
        // From here on Binding refuses changes, which could no longer affect objects already
        // handed out.
        binding.IsSealed = true;
        if (binding.Instance is { } instance)
            return instance;
        // Type arguments are carried over by position: List<> requested as IList<int> becomes
        // List<int>.
        var type = binding.Type.IsGenericTypeDefinition ? binding.Type.MakeGenericType(contract.GetGenericArguments()) : binding.Type;
        return binding.Lifetime switch
        {
            Lifetime.Transient => Make(binding, type),
            Lifetime.Single => SingleOf(binding, type),
        };
    }

    private object SingleOf(Binding binding, Type type)
    {
        // The key is the closed class and not the contract, so bindings of one class under several
        // contracts share an object, while List<int> and List<string> have one each.
        if (_singles.TryGetValue(type, out var known))
        {
            // The known object was made with the first binding's arguments, so a second binding is
            // accepted only if its arguments are equal and in the same order.
            if (known.Origin != binding && !known.Origin.Arguments.SequenceEqual(binding.Arguments))
                throw Failure($"{NameOf(type)} is bound as a single twice, with different arguments");
            return known.Instance;
        }
        var made = Own(Make(binding, type));
        // Stored only after Make succeeds, so a failed construction leaves no entry and the next
        // request tries again.
        _singles[type] = (made, binding);
        return made;
    }

    /// <summary>
    /// Called for singles only: transients and given instances are returned without being recorded
    /// in _created.
    /// </summary>
    private object Own(object made)
    {
        _created.Add(made);
        return made;
    }

    private object Make(Binding binding, Type type) =>
        binding.Maker is { } maker
            ? maker(this) ?? throw Failure($"the method for {NameOf(type)} has made nothing")
            : Construct(type, binding.Arguments);

    private static string For(Type? consumer) => consumer == null ? "" : $", which {NameOf(consumer)} needs";

    /// <summary>
    /// Reflection names a generic class like "List`1"; cutting at the backtick and adding the
    /// arguments gives "List&lt;Int32&gt;".
    /// </summary>
    internal static string NameOf(Type type) =>
        type.IsConstructedGenericType
            ? $"{type.Name.Split('`')[0]}<{string.Join(", ", type.GetGenericArguments().Select(NameOf))}>"
            : type.Name;
}
