namespace Nelvora.Engine.Containers;

/// <summary>Binds the services of one module. Marked with <see cref="RootInstallerAttribute"/>, it is found and run at the start.</summary>
public interface IInstaller
{
    void InstallBindings(Container container);
}

/// <summary>
/// Marks an installer that is found and run at the start, in the order of the program's assemblies, then by full name. Services start in
/// the same order: an installer keeps its namespace when what it binds moves to another.
/// </summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class RootInstallerAttribute : Attribute;

/// <summary>On a constructor: use this one. On a method: call it with services after construction. On a parameter: the binding's id.</summary>
[AttributeUsage(AttributeTargets.Constructor | AttributeTargets.Method | AttributeTargets.Parameter)]
public sealed class InjectAttribute : Attribute
{
    public object? Id { get; init; }
}

public interface IFactory<out T> { T Create(); }
public interface IFactory<in TArgument, out T> { T Create(TArgument argument); }

/// <summary>Called once, when all installers have run.</summary>
public interface IInitializable { void Initialize(); }

/// <summary>Called once a frame, in binding order.</summary>
public interface ITickable { void Tick(); }

/// <summary>Called once a frame, after everything else has moved.</summary>
public interface ILateTickable { void LateTick(); }

public sealed class ContainerException(string message, Exception? cause = null) : Exception(message, cause);
