using Nelvora.Engine.Hosting;

namespace Nelvora.Core.Devices;

/// <summary>Stands for the classes of the phone's system. Whoever builds one registers its functions here.</summary>
public static class PlatformClasses
{
    private static readonly Dictionary<(string Class, string Method), Func<object?>> Functions = [];

    public static void Register(string className, string methodName, Func<object?> function) => Functions[(className, methodName)] = function;

    public static object? Call(string className, string methodName) =>
        Functions.TryGetValue((className, methodName), out var function)
            ? function()
            : throw new MissingMethodException($"this device has no {className}.{methodName}");
}

/// <summary>Calls the system of a phone.</summary>
public static class AndroidUtil
{
    private static object? _activity;

    /// <summary>The phone's view of the running game; fails where there is none.</summary>
    public static object Activity => _activity ??= PlatformClasses.Call("Player", "currentActivity")
        ?? throw new InvalidOperationException("the device has no activity yet");

    public static void MakeStaticFunctionCall(string javaClassName, string methodName) => MakeStaticFunctionCall<object>(javaClassName, methodName);

    /// <summary>A failure is only logged; then there is no result.</summary>
    public static T? MakeStaticFunctionCall<T>(string javaClassName, string methodName)
    {
        try
        {
            return (T?)PlatformClasses.Call(javaClassName, methodName);
        }
        catch (Exception error)
        {
            Log.Error($"[AndroidUtil] - {error.InnerException?.Message ?? error.Message}");
            return default;
        }
    }
}
