/*
 * Keeps the map from language code to file address and timestamp. The private constructor fills it
 * from a model in the content, and either InitializeConfig can replace that model later.
 * GetLanguageUrlData looks in whichever model is current.
 */
using Logger.Services;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;
using Newtonsoft.Json;

namespace Nelvora.Game.Presentation.Localization;

/// <summary>Where a language's file lies on the static-content host.</summary>
public sealed class LanguageUrlData
{
    public long LastUpdateTimestamp;
    public string Url = "";
}

public sealed class RemoteLocalizationConfigDataModel
{
    public Dictionary<string, LanguageUrlData>? LanguagesData;
}

/// <summary>Which languages have texts that were mended after the release.</summary>
public sealed class RemoteLocalizationConfigData
{
    private const string InitialModel = "InitialModels/RemoteLocalizationConfigDataModel";

    private static readonly PerRun<RemoteLocalizationConfigData> Current = new(static () => new RemoteLocalizationConfigData());

    private RemoteLocalizationConfigData() => InitializeConfig(GetInitialModel());

    public static RemoteLocalizationConfigData Instance => Current.Value;

    public RemoteLocalizationConfigDataModel? model { get; private set; }

    /// <summary>
    /// Throws when the content has no such entry, so the constructor never hands null to the
    /// parser.
    /// </summary>
    public static string GetInitialModel() =>
        GameHost.Current.Part<ContentResources>().Load<string>(InitialModel) ?? throw new FileNotFoundException($"the content lacks {InitialModel}.txt");

    /// <summary>A text that can't be read leaves the former model.</summary>
    public void InitializeConfig(string json)
    {
        try
        {
            // The assignment comes after the parsing, which is why a JsonException leaves the
            // model as it was. The JSON text "null" parses without an error and clears it.
            model = JsonConvert.DeserializeObject<RemoteLocalizationConfigDataModel>(json);
        }
        catch (JsonException error)
        {
            CoreLogger.LogError(error.Message, "JsonConvert");
        }
    }

    public void InitializeConfig(RemoteLocalizationConfigDataModel newModel) => model = newModel;

    /// <summary>
    /// Null when the model, its map or the code is missing.
    /// </summary>
    public LanguageUrlData? GetLanguageUrlData(string code) => model?.LanguagesData?.GetValueOrDefault(code);
}
