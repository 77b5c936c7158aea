/*
 * Reads by reflection which constructor makes a class and which marked methods are to be called
 * afterwards, and turns both into invokers with a list of wanted parameters. For hands out the
 * cached plan of a type. The methods are read when the plan is built, the constructor only when
 * Constructor or Wants is first asked for.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Nelvora.Engine.Containers;

/// <summary>How a class is made and what its marked methods want; read once, kept for the whole process.</summary>
internal sealed class TypePlan
{
    private static readonly ConcurrentDictionary<Type, TypePlan> Plans = new();

    private readonly Type _type;
    /// <summary>
    /// Lazy, so that an object that already exists can have its methods injected even if its class
    /// has no constructor that could be chosen. A failed search is kept too: later reads throw the
    /// same exception.
    /// </summary>
    private readonly Lazy<(ConstructorInvoker Call, Want[] Wants)> _constructor;

    /// <summary>Checks whether a parameter is optional only if nothing is bound to it, since that takes longer than everything else.</summary>
    public readonly record struct Want(Type Type, object? Id, bool MayBeMissing = false, ParameterInfo? Parameter = null)
    {
        /// <summary>
        /// The cheap checks come first; nullability is read only for a parameter without a default
        /// value.
        /// </summary>
        public bool IsOptional => MayBeMissing
            || (Parameter is { } parameter
                && (parameter.HasDefaultValue || new NullabilityInfoContext().Create(parameter).WriteState == NullabilityState.Nullable));

        /// <summary>
        /// Null also stands for a nullable parameter that declares no default.
        /// </summary>
        public object? Default => Parameter is { HasDefaultValue: true } parameter ? parameter.DefaultValue : null;
    }

    public sealed record InjectedMethod(MethodInvoker Call, Want[] Wants);

    private TypePlan(Type type)
    {
        _type = type;
        _constructor = new(FindConstructor);
        Methods = [.. MarkedMethods(type).Select(method => new InjectedMethod(MethodInvoker.Create(method), WantsOf(method)))];
    }

    public ConstructorInvoker Constructor => _constructor.Value.Call;
    public Want[] Wants => _constructor.Value.Wants;
    public InjectedMethod[] Methods { get; }

    /// <summary>
    /// Threads that race for a new type may each build a plan, but all get the one that was stored.
    /// </summary>
    public static TypePlan For(Type type) => Plans.GetOrAdd(type, static key => new TypePlan(key));

    private (ConstructorInvoker, Want[]) FindConstructor()
    {
        if (_type.IsAbstract)
            throw new ContainerException($"{_type.Name} can't be made: it is abstract");
        var all = _type.GetConstructors(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic);
        var marked = all.Where(one => one.IsDefined(typeof(InjectAttribute))).ToArray();
        // Marked constructors win over public ones, and those over the rest. One public and one
        // private constructor without marks give the public one; two public ones throw below.
        var open = marked.Length > 0 ? marked : [.. all.Where(one => one.IsPublic)];
        if (open.Length == 0)
            open = all;
        if (open.Length != 1)
            throw new ContainerException($"{_type.Name} has {open.Length} constructors: mark the one to use with [Inject]");
        return (ConstructorInvoker.Create(open[0]), WantsOf(open[0]));
    }

    /// <summary>Base classes first, so that a derived class finds their services in place.</summary>
    private static IEnumerable<MethodInfo> MarkedMethods(Type type)
    {
        if (type.BaseType is { } parent && parent != typeof(object))
        {
            foreach (var inherited in MarkedMethods(parent))
                yield return inherited;
        }
        const BindingFlags declared = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        foreach (var method in type.GetMethods(declared))
        {
            // An override is left out, because the base class has already yielded the method if it
            // is marked there, and invoking that one runs the override. A mark on the override
            // alone has no effect.
            if (method.IsDefined(typeof(InjectAttribute), inherit: false) && method.GetBaseDefinition().DeclaringType == type)
                yield return method;
        }
    }

    private static Want[] WantsOf(MethodBase method) =>
        [.. method.GetParameters().Select(static parameter =>
            new Want(parameter.ParameterType, parameter.GetCustomAttribute<InjectAttribute>()?.Id, Parameter: parameter))];
}
