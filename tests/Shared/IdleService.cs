using System.Diagnostics.CodeAnalysis;
using System.Reflection;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Scenes;

namespace Nelvora.Tests;

/// <summary>A service that does nothing, for tests in which it doesn't matter. Its answers are as empty as they can be.</summary>
[SuppressMessage("Performance", "CA1852", Justification = "The proxies are derived from it at run time.")]
internal class IdleService : DispatchProxy
{
    private const BindingFlags All = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

    public static T Of<T>() where T : class => Create<T, IdleService>();

    /// <summary>Binds an idle service, unless the test has bound one of its own.</summary>
    public static void Bind<T>(Container container) where T : class
    {
        if (!container.IsBound<T>())
            container.BindInstance(Of<T>());
    }

    /// <summary>Hands an object these services, and idle ones for all others that it needs.</summary>
    public static T Serve<T>(T target, params object[] services) where T : class
    {
        Around([typeof(T)], services).Inject(target);
        return target;
    }

    /// <summary>Injects components as the game does. What the container lacks is idle.</summary>
    public static Action<Component> InjectorFrom(Container container)
    {
        var known = new HashSet<Type>();
        return component =>
        {
            if (known.Add(component.GetType()))
                Complete(container, component.GetType());
            container.Inject(component);
        };
    }

    /// <summary>These services, and idle ones for all others that the classes need.</summary>
    public static Container Around(Type[] classes, params object[] services)
    {
        var container = new Container();
        foreach (var service in services)
        {
            foreach (var contract in service.GetType().GetInterfaces().Append(service.GetType()))
                container.BindInstance(contract, service);
        }
        foreach (var one in classes)
            Complete(container, one);
        return container;
    }

    protected override object? Invoke(MethodInfo? method, object?[]? arguments)
    {
        var answer = method!.ReturnType;
        if (answer == typeof(void) || IsNullable(method.ReturnParameter))
            return null;
        return answer == typeof(string) ? ""
            : answer == typeof(Task) ? Task.CompletedTask
            : answer.IsArray ? Array.CreateInstance(answer.GetElementType()!, 0)
            : answer.IsValueType || answer.GetConstructor(Type.EmptyTypes) != null ? Activator.CreateInstance(answer)
            : null;
    }

    private static bool IsOptional(ParameterInfo parameter) => parameter.HasDefaultValue || IsNullable(parameter);
    private static bool IsNullable(ParameterInfo parameter) => new NullabilityInfoContext().Create(parameter).ReadState == NullabilityState.Nullable;

    private static void Complete(Container container, Type type)
    {
        var injected = type.GetMethods(All).Where(static method => method.IsDefined(typeof(InjectAttribute)));
        var parameters = injected.Concat<MethodBase>(type.GetConstructors(All)).SelectMany(static method => method.GetParameters());
        foreach (var parameter in parameters.Where(static parameter => !IsOptional(parameter)))
        {
            var wanted = parameter.ParameterType;
            if (wanted.IsConstructedGenericType && wanted.GetGenericTypeDefinition() == typeof(Lazy<>))
                wanted = wanted.GetGenericArguments()[0];
            if (wanted.IsValueType || wanted.IsArray || wanted == typeof(string) || container.IsBound(wanted))
                continue;
            if (wanted.IsInterface)
            {
                container.BindInstance(wanted, Create(wanted, typeof(IdleService)));
                continue;
            }
            container.Bind(wanted).Single();
            Complete(container, wanted);
        }
    }
}
