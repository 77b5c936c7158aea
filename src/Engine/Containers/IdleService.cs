using System.Collections;
using System.Collections.Concurrent;
using System.Diagnostics.CodeAnalysis;
using System.Reflection;
using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Containers;

/// <summary>
/// A service that does nothing, for whatever is shown or tested without the game around it. Its answers are as empty as they can be.
/// </summary>
[SuppressMessage("Performance", "CA1852", Justification = "The proxies are derived from it at run time.")]
public class IdleService : DispatchProxy
{
    private const BindingFlags All = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

    private static readonly ConcurrentDictionary<ParameterInfo, (bool Itself, bool Result)> Nullable = new();

    public static T Of<T>() where T : class => Create<T, IdleService>();

    /// <summary>Hands an object these services, and idle ones for all others that it needs.</summary>
    public static T Serve<T>(T target, params object[] services) where T : class
    {
        Around(services).Inject(target);
        return target;
    }

    /// <summary>
    /// Injects components as the game does. What the container lacks is idle, and a component that somebody has served by hand keeps what it has.
    /// </summary>
    public static Action<Component> InjectorFrom(Container container)
    {
        LetOthersBeIdle(container);
        return component =>
        {
            if (!IsServed(component))
                container.Inject(component);
        };
    }

    /// <summary>A container with these services, in which all others are idle.</summary>
    public static Container Around(params object[] services)
    {
        var container = new Container();
        foreach (var service in services)
        {
            foreach (var contract in service.GetType().GetInterfaces().Append(service.GetType()))
                container.BindInstance(contract, service);
        }
        LetOthersBeIdle(container);
        return container;
    }

    protected override object? Invoke(MethodInfo? method, object?[]? arguments)
    {
        foreach (var parameter in method!.GetParameters().Where(static one => one is { IsOut: true, ParameterType.IsByRef: true }))
            arguments![parameter.Position] = EmptyFor(parameter, parameter.ParameterType.GetElementType()!);
        // Whoever asks for a setting names what it is usually.
        return method.GetParameters() is [.., { Name: "defaultValue" }] ? arguments![^1] : EmptyFor(method.ReturnParameter, method.ReturnType);
    }

    private static object? EmptyFor(ParameterInfo parameter, Type type)
    {
        var mayBeNull = Nullable.GetOrAdd(parameter, MayBeNull);
        return mayBeNull.Itself ? null : Empty(type, mayBeNull.Result);
    }

    /// <param name="type">The type of the answer.</param>
    /// <param name="isResultNull">Whether a task results in null.</param>
    private static object? Empty(Type type, bool isResultNull = false)
    {
        if (type == typeof(void))
            return null;
        if (type == typeof(string))
            return "";
        if (type == typeof(Task))
            return Task.CompletedTask;
        // East of UTC, the empty date can't be converted to UTC.
        if (type == typeof(DateTime))
            return DateTime.UnixEpoch;
        if (type.IsArray)
            return Array.CreateInstance(type.GetElementType()!, 0);
        if (type.IsConstructedGenericType && type.GetGenericTypeDefinition() == typeof(Task<>))
        {
            var result = type.GetGenericArguments()[0];
            return typeof(Task).GetMethod(nameof(Task.FromResult))!.MakeGenericMethod(result).Invoke(null, [isResultNull ? null : Empty(result)]);
        }
        if (type.IsValueType)
            return Activator.CreateInstance(type);
        if (type.IsInterface)
            return type.IsAssignableTo(typeof(IEnumerable)) ? EmptyList(type) : Create(type, typeof(IdleService));
        var shortest = type.IsAbstract ? null : type.GetConstructors().MinBy(static one => one.GetParameters().Length);
        return shortest?.Invoke([.. shortest.GetParameters().Select(static one => EmptyFor(one, one.ParameterType))]);
    }

    private static object? EmptyList(Type type) =>
        type.GetGenericArguments() switch
        {
            [var element] when type.IsAssignableFrom(element.MakeArrayType()) => Array.CreateInstance(element, 0),
            [var key, var value] => Activator.CreateInstance(typeof(Dictionary<,>).MakeGenericType(key, value)),
            _ => null,
        };

    private static bool IsServed(Component component) => component.GetType().GetMethods(All).Any(method =>
    {
        if (!method.IsDefined(typeof(InjectAttribute)))
            return false;
        var services = method.GetParameters().Select(static parameter => parameter.ParameterType).ToArray();
        return method.DeclaringType!.GetFields(All).Any(field => services.Contains(field.FieldType) && field.GetValue(component) != null);
    });

    private static (bool Itself, bool Result) MayBeNull(ParameterInfo parameter)
    {
        if (IsOpen(parameter))
            return default;
        var known = new NullabilityInfoContext().Create(parameter);
        return (known.ReadState == NullabilityState.Nullable, known.GenericTypeArguments is [{ ReadState: NullabilityState.Nullable }]);
    }

    /// <summary>The runtime takes any T of a generic interface for nullable.</summary>
    private static bool IsOpen(ParameterInfo parameter) =>
        parameter.Position < 0
        && parameter.Member.Module.ResolveMethod(parameter.Member.MetadataToken) is MethodInfo { ReturnType.IsGenericParameter: true };

    private static void LetOthersBeIdle(Container container) =>
        container.Substitute = type => type.IsInterface ? Create(type, typeof(IdleService)) : type.IsAbstract ? null : container.Create(type);
}
