using Data.DataBaseNS;
using Logger.Services;
using Newtonsoft.Json;

namespace Nelvora.Game.Presentation.Localization;

/// <summary>The address of a language's file on the static-content host.</summary>
public sealed class LanguageUrlData
{
    public long LastUpdateTimestamp;
    public string Url = "";
}

public sealed class RemoteLocalizationConfigDataModel : DataModel
{
    public Dictionary<string, LanguageUrlData>? LanguagesData;
}

/// <summary>The languages with texts that were corrected after the release.</summary>
[LoadedAtStart(75), Configured("RemoteLocalizationConfigDataModel")]
public sealed class RemoteLocalizationConfigData : ConfigurationData<RemoteLocalizationConfigDataModel, RemoteLocalizationConfigData>
{
    /// <summary>A text that can't be read leaves the former model.</summary>
    public static new void InitializeConfig(string json)
    {
        try
        {
            ConfigurationData<RemoteLocalizationConfigDataModel, RemoteLocalizationConfigData>.InitializeConfig(json);
        }
        catch (JsonException error)
        {
            CoreLogger.LogError(error.Message, "JsonConvert");
        }
    }

    public static void CopyToClipboardDefaultConfigDataModel() => GenerateMyString();

    public LanguageUrlData? GetLanguageUrlData(string code) => model.LanguagesData?.GetValueOrDefault(code);
}
