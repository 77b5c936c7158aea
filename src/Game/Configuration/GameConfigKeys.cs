using System.Reflection;
using Newtonsoft.Json;

namespace Core.NewInitializationFlow;

/// <summary>A small section. Where the configuration is a list of keys and texts, each member is a separate key.</summary>
public interface IGroupOfKeys;

/// <summary>Marks values that are only in the backend's own configuration.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class AdminOnlyAttribute : Attribute;

/// <summary>The key among keys and texts, where it isn't that of the section.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class RemoteKeyAttribute(string key) : Attribute
{
    public string Key => key;
}

/// <summary>The keys of the game's configuration, as its record declares them.</summary>
public static class GameConfigKeys
{
    public static IReadOnlyDictionary<string, PropertyInfo> All { get; } = typeof(GameConfig).GetProperties().ToDictionary(SectionKey);

    public static string SectionKey(PropertyInfo property) => property.GetCustomAttribute<JsonPropertyAttribute>()?.PropertyName ?? property.Name;
    public static string RemoteKey(PropertyInfo property) => property.GetCustomAttribute<RemoteKeyAttribute>()?.Key ?? SectionKey(property);
    public static bool IsAdminOnly(PropertyInfo property) => property.IsDefined(typeof(AdminOnlyAttribute));
    public static bool IsGroup(PropertyInfo property) => property.PropertyType.IsAssignableTo(typeof(IGroupOfKeys));
}
