/*
 * Spreads configuration values over static members that carry ConfiguredAttribute, found by
 * reflection in the types implementing IBaseData. ReceiversOf lists pairs of key and method, Known
 * groups them by key, and Give converts a value to the type of a method's first parameter before
 * invoking it. One key can have several receivers.
 */
using System.Globalization;
using System.Reflection;
using Core.NewInitializationFlow;
using Data.DataBaseNS;
using Logger.Services;
using Nelvora.Core.StartUp;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quillfen.Nelvora.Configuration;

/// <summary>Hands each key of the configuration to the holders that are marked with it.</summary>
public static class ConfigurationReceivers
{
    /// <summary>For receivers that need several keys at once: they get the whole record.</summary>
    public const string Whole = nameof(GameConfig);

    /// <summary>
    /// FlattenHierarchy also brings in public static members inherited from base classes.
    /// </summary>
    private const BindingFlags Statics = BindingFlags.Public | BindingFlags.Static | BindingFlags.FlattenHierarchy;

    /// <summary>By key, the methods that take its value.</summary>
    private static readonly PerRun<ILookup<string, MethodInfo>> Known = new(static () =>
        ReflectionUtility.GetImplementingTypes(typeof(IBaseData))
            .SelectMany(ReceiversOf)
            .ToLookup(static known => known.Key, static known => known.Taker));

    public static bool IsKnown(string key) => Known.Value.Contains(key);

    /// <summary>An unreadable value leaves the former one, and doesn't affect the other keys.</summary>
    public static void Give(string key, object value)
    {
        // An unknown key gives an empty sequence, so nothing happens. The try sits inside the loop
        // so that one failing receiver doesn't keep the value from the others.
        foreach (var taker in Known.Value[key])
        {
            try
            {
                // A value that reads as null isn't passed on. DoNotWrapExceptions lets the
                // receiver's own exception reach the catch, so the log shows its message and not
                // that of a TargetInvocationException.
                if (Read(value, taker.GetParameters()[0].ParameterType) is { } read)
                    taker.Invoke(null, BindingFlags.DoNotWrapExceptions, null, [read], null);
            }
            catch (Exception error)
            {
                CoreLogger.LogError($"The configuration's {key} can't be used: {error.Message}", "data");
            }
        }
    }

    private static IEnumerable<(string Key, MethodInfo Taker)> ReceiversOf(Type holder)
    {
        // A keyed mark on the class stands for its InitializeConfig method; an overload whose
        // first parameter is a string is passed over.
        if (holder.GetCustomAttribute<ConfiguredAttribute>() is { Key: { } key })
            yield return (key, Array.Find(holder.GetMethods(Statics), static method =>
                method.Name == "InitializeConfig" && method.GetParameters()[0].ParameterType != typeof(string))!);
        // A property is served through its setter, whose parameter has the property's type.
        // Without a key in the mark, the member's name is the key.
        foreach (var property in holder.GetProperties(Statics))
            if (property.GetCustomAttribute<ConfiguredAttribute>() is { } mark)
                yield return (mark.Key ?? property.Name, property.SetMethod!);
        foreach (var method in holder.GetMethods(Statics))
            foreach (var mark in method.GetCustomAttributes<ConfiguredAttribute>())
                yield return (mark.Key ?? method.Name, method);
    }

    /// <summary>
    /// The order matters: a value that already fits goes through untouched, so a string parameter
    /// gets the raw text. Other text is parsed: "1,2" becomes [1, 2] for int[], and an unreadable
    /// bool becomes false, while an unreadable int throws and is logged by Give.
    /// </summary>
    private static object? Read(object value, Type type) => value switch
    {
        _ when type.IsInstanceOfType(value) => value,
        string text => ReadText(text, type),
        JToken json => json.ToObject(type),
        _ => JToken.FromObject(value).ToObject(type),
    };

    /// <summary>Lists of words and numbers come without brackets.</summary>
    private static object? ReadText(string text, Type type) =>
        type == typeof(int) ? int.Parse(text, NumberStyles.Integer, CultureInfo.InvariantCulture)
        : type == typeof(bool) ? bool.TryParse(text, out var isOn) && isOn
        : type == typeof(string[]) ? text.Split(',')
        : type == typeof(int[]) ? JsonConvert.DeserializeObject<int[]>($"[{text}]")
        : JsonConvert.DeserializeObject(text, type);
}
