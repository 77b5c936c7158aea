/*
 * Fills a GameConfig by reflection from the provider's key and text pairs. ResolveToGameConfig
 * walks GameConfigKeys.All, and ReadValue picks a parser by the property's type; a group is built
 * member by member through ReadGroup. The provider must have fetched before this runs, since texts
 * are only looked up here.
 */
using System.Globalization;
using System.Reflection;
using Core.FirebaseProvider;
using Core.NewInitializationFlow;
using Newtonsoft.Json;

namespace Core.GameLoop;

/// <summary>Builds a configuration from keys and texts. Values that only the backend has stay empty.</summary>
public sealed class FirebaseParser(IFirebaseInstanceProvider provider, IFileSystem files)
{
    private const string CacheFile = "firebase_cache.json";

    /// <summary>Throws when a number is missing or anything can't be read.</summary>
    public GameConfig ResolveToGameConfig()
    {
        var config = new GameConfig();
        foreach (var property in GameConfigKeys.All.Values.Where(static property => !GameConfigKeys.IsAdminOnly(property)))
            property.SetValue(config, GameConfigKeys.IsGroup(property) ? ReadGroup(property.PropertyType) : ReadValue(property));
        // Must follow the loop, which puts the section object in place; before it the property is
        // null.
        config.GameplayConfigLives!.IsLife = true;
        return config;
    }

    /// <summary>Written for people who look into the device's files. The game reads the texts each time.</summary>
    public void CacheFirebaseConfig(GameConfig? firebaseConfig)
    {
        if (firebaseConfig != null)
            files.SaveTextFileAsync(CacheFile, TargetDirectory.Cache, JsonConvert.SerializeObject(firebaseConfig)).Forget();
    }

    /// <summary>
    /// The type needs a parameterless constructor. Admin-only members keep the values that
    /// constructor gives them. Groups aren't followed deeper: a group inside a group would be read
    /// as JSON from one key.
    /// </summary>
    private object ReadGroup(Type type)
    {
        var group = Activator.CreateInstance(type)!;
        foreach (var member in type.GetProperties().Where(static member => !GameConfigKeys.IsAdminOnly(member)))
            member.SetValue(group, ReadValue(member));
        return group;
    }

    /// <summary>
    /// For an empty text the result depends on the type: string stays "", bool is false, an enum
    /// takes its zero value, int throws, and a class read as JSON becomes null. Enum names are
    /// case-sensitive here.
    /// </summary>
    private object? ReadValue(PropertyInfo property)
    {
        var key = GameConfigKeys.RemoteKey(property);
        return property.PropertyType switch
        {
            var type when type == typeof(string) => FirebaseValueOf(key),
            var type when type == typeof(bool) => BoolFirebaseValue(key),
            var type when type == typeof(int) => IntFirebaseValue(key),
            { IsEnum: true } type => Enum.TryParse(type, FirebaseValueOf(key), out var choice) ? choice : Activator.CreateInstance(type),
            var type => ObjectFirebaseValue(key, type),
        };
    }

    private string FirebaseValueOf(string key) => provider.FirebaseRemoteConfig.GetValue(key);
    private bool BoolFirebaseValue(string key) => bool.TryParse(FirebaseValueOf(key), out var isOn) && isOn;
    private object? ObjectFirebaseValue(string key, Type type) => JsonConvert.DeserializeObject(FirebaseValueOf(key), type);

    /// <summary>
    /// The invariant culture keeps the device's language from changing the result. "1,000" and
    /// "1e3" both give 1000, while "", "12.5" or a number beyond the int range throws.
    /// </summary>
    private int IntFirebaseValue(string key)
    {
        var text = FirebaseValueOf(key);
        return int.TryParse(text, NumberStyles.Any, CultureInfo.InvariantCulture, out var number)
            ? number
            : throw new FormatException($"Can not parse the value of {text} to int, the key is: {key}");
    }
}
