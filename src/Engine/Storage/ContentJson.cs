using Newtonsoft.Json;
using Newtonsoft.Json.Converters;
using Newtonsoft.Json.Serialization;

namespace Nelvora.Engine.Storage;

/// <summary>Reads the game's own content strictly. Missing or misspelt members cause an error with file, key and line.</summary>
public static class ContentJson
{
    private static readonly JsonSerializerSettings Strict = new()
    {
        ContractResolver = new RequiredMembers { NamingStrategy = new PlainNames() },
        MissingMemberHandling = MissingMemberHandling.Error,
        Converters = { new StringEnumConverter() },
    };

    /// <summary>The converters go before the usual ones.</summary>
    public static T Read<T>(string file, params JsonConverter[] converters) => (T)Read(file, typeof(T), converters);

    public static object Read(string file, Type type, params JsonConverter[] converters)
    {
        if (!File.Exists(file))
            throw new BadInputException($"the content file {file} is missing");
        return Parse(File.ReadAllText(file), file, type, converters);
    }

    public static T Parse<T>(string json, string source) => (T)Parse(json, source, typeof(T));

    public static object Parse(string json, string source, Type type, params JsonConverter[] converters)
    {
        var settings = converters.Length == 0 ? Strict : new JsonSerializerSettings(Strict) { Converters = [.. converters, .. Strict.Converters] };
        try
        {
            return JsonConvert.DeserializeObject(json, type, settings) ?? throw new BadInputException($"{source} is empty");
        }
        catch (JsonException error)
        {
            throw new BadInputException($"{source}: {error.Message}", error);
        }
    }

    /// <summary>Fields are written without their underscore.</summary>
    private sealed class PlainNames : CamelCaseNamingStrategy
    {
        protected override string ResolvePropertyName(string name) => base.ResolvePropertyName(name.TrimStart('_'));
    }

    /// <summary>The library alone ignores that a member is required.</summary>
    private sealed class RequiredMembers : PlainContracts
    {
        protected override JsonProperty CreateProperty(System.Reflection.MemberInfo member, MemberSerialization mode)
        {
            var property = base.CreateProperty(member, mode);
            if (member.IsDefined(typeof(System.Runtime.CompilerServices.RequiredMemberAttribute), inherit: true))
                property.Required = Required.Always;
            // A name for reading only may repeat a field's.
            property.Ignored |= !property.Writable && (property.PropertyType == typeof(string) || property.PropertyType!.IsValueType);
            return property;
        }
    }
}
