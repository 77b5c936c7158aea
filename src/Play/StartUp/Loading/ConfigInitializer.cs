using Core.FirebaseProvider;
using Data.DataBaseNS;
using Quillfen.Nelvora.Configuration;

namespace Core.GameLoop;

/// <summary>Passes the configuration on to the older data models: the one shipped with the game, with the values fetched from the backend.</summary>
public sealed class ConfigInitializer
{
    public const string IsFirstOpenKey = "isFirstOpen";

    private Dictionary<string, string> _configDictionary = [];

    public void InitializeLocalConfig() => _configDictionary = new(LocalConfigAsset.ReadTexts())
    {
        ["interstitial_interval_seconds"] = "30",
    };

    /// <summary>Keys that the game doesn't know aren't read.</summary>
    public void UpdateConfigDictionaryUsingFetchedRemoteData(IFirebaseRemoteConfig firebaseRemoteConfig)
    {
        foreach (var key in firebaseRemoteConfig.Keys)
            _configDictionary[key] = firebaseRemoteConfig.GetValue(key);
    }

    public void UpdateLocalConfigDatasUsingConfigDictionary() => BaseData.SaveTogether(() =>
    {
        LegacyKeyValueStore.SetBool(IsFirstOpenKey, false);
        // Lives and tickets can't be switched off any more.
        _configDictionary["IsLife"] = _configDictionary["IsBlueHeart"] = "True";
        foreach (var (key, text) in _configDictionary)
            ConfigurationReceivers.Give(key, text);
    });
}
