using System.Reflection;
using Nelvora.Engine.Devices;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Data.DataBaseNS;

/// <summary>
/// Holds a model that comes from the backend's configuration. The last one is stored, so that the next start can use it before the backend answers.
/// </summary>
public abstract class ConfigurationData<T, P> : BaseData<T, P> where T : DataModel, new() where P : ConfigurationData<T, P>, new()
{
    /// <summary>The configuration that ships with the game. It may leave out values that have a default.</summary>
    public static string GetInitialModel() =>
        typeof(P).GetCustomAttribute<ConfiguredAttribute>() is { Key: { } key }
        && GameHost.Current.Part<ContentResources>().LoadTable<JToken>("configuration/sections").TryGetValue(key, out var section)
            ? section.ToString(Formatting.None)
            : "{}";

    /// <summary>A text that can't be read is the caller's to report; the former model stays.</summary>
    public static void InitializeConfig(string json) => InitializeConfig(Parse(json));

    public static void InitializeConfig(T newModel)
    {
        Instance.model = Instance.Check(newModel);
        SaveData();
    }

    /// <summary>Puts a model with all its defaults on the clipboard, to write a configuration from.</summary>
    public static void GenerateMyString() => GameHost.Current.Part<DeviceServices>().Clipboard = JsonConvert.SerializeObject(new T());

    protected override T NewModel() => Parse(GetInitialModel());

    /// <summary>Returns the model to use. Override it if the game can't do without some values.</summary>
    protected virtual T Check(T newModel) => newModel;

    private static T Parse(string json) => JsonConvert.DeserializeObject<T>(json) ?? new T();
}
