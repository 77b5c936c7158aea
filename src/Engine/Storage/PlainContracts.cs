using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.CompilerServices;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Nelvora.Engine.Storage;

/// <summary>
/// Reads and writes members by delegates. The library alone compiles code of its own for each member, which costs a start
/// most of a second for nothing: most records are read once.
/// </summary>
public class PlainContracts : DefaultContractResolver
{
    private static readonly PlainContracts Shared = new();
    private static readonly ConcurrentDictionary<Type, bool> Known = [];

    /// <summary>Used for everything that is read or written without its own settings, from the first use of the engine on.</summary>
    [ModuleInitializer]
    internal static void UseByDefault()
    {
        // Newtonsoft.Json has no public setting for this. By default it compiles code for each class that it meets, which slows down the start.
        typeof(JsonConvert).Assembly.GetType("Newtonsoft.Json.Serialization.JsonTypeReflector")
            ?.GetField("_dynamicCodeGeneration", BindingFlags.NonPublic | BindingFlags.Static)?.SetValue(null, false);
        // By default the library also changes texts that look like dates, wherever it doesn't know that a text is wanted.
        JsonConvert.DefaultSettings = static () => new JsonSerializerSettings
        {
            ContractResolver = Shared,
            DateParseHandling = DateParseHandling.None,
        };
    }

    /// <summary>Learns how a class and all that it consists of is written, which takes far longer than to read one.</summary>
    public static void Learn(Type type)
    {
        if (!Known.TryAdd(type, true))
            return;
        switch (Shared.ResolveContract(type))
        {
            case JsonObjectContract record:
                foreach (var property in record.Properties)
                    Learn(property.PropertyType!);
                break;
            case JsonArrayContract { CollectionItemType: { } item }:
                Learn(item);
                break;
            case JsonDictionaryContract { DictionaryValueType: { } value }:
                Learn(value);
                break;
        }
    }

    protected override IValueProvider CreateMemberValueProvider(MemberInfo member) => member switch
    {
        PropertyInfo { DeclaringType.IsValueType: false } property when property.GetIndexParameters().Length == 0 && !property.PropertyType.IsByRef =>
            (IValueProvider)Activator.CreateInstance(
                typeof(PropertyAccess<,>).MakeGenericType(property.DeclaringType!, property.PropertyType), property)!,
        _ => new ReflectionValueProvider(member),
    };

    private sealed class PropertyAccess<TOwner, TValue>(PropertyInfo property) : IValueProvider where TOwner : class
    {
        private readonly Func<TOwner, TValue>? _get = property.GetMethod?.CreateDelegate<Func<TOwner, TValue>>();
        private readonly Action<TOwner, TValue>? _set = property.SetMethod?.CreateDelegate<Action<TOwner, TValue>>();

        public object? GetValue(object target)
        {
            try
            {
                return _get!((TOwner)target);
            }
            catch (Exception error)
            {
                throw new JsonSerializationException($"{typeof(TOwner).Name}.{property.Name} can't be read: {error.Message}", error);
            }
        }

        public void SetValue(object target, object? value)
        {
            try
            {
                _set!((TOwner)target, (TValue)value!);
            }
            catch (Exception error)
            {
                throw new JsonSerializationException($"{typeof(TOwner).Name}.{property.Name} can't be written: {error.Message}", error);
            }
        }
    }
}
