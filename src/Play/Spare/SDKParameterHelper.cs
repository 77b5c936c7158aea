/*
 * Copies the start parameters of the consent service into the player's preferences, where each
 * value gets the key listed for it in a fixed table. A flag written after the last value marks the
 * set as complete. Single values can also be read, written or removed by their preference key.
 */
using Nelvora.Engine.Storage;

namespace Nelvora.Game.StartUp.Sdks;

/// <summary>What the service that asks for the player's consent is started with.</summary>
public sealed class SDKParameterHelper
{
    public static readonly SDKParameterHelper Instance = new();

    /// <summary>
    /// Each pair holds the key to write and the key to read: the caller's "storageLocation" ends up
    /// under "OneTrustDemo_cdnLocation". The first pair uses one name for both.
    /// </summary>
    private static readonly (string Preference, string Parameter)[] Kept =
    [
        (OneTrustConstants.DOMAIN_DATA_URL, OneTrustConstants.DOMAIN_DATA_URL),
        (OneTrustConstants.PREF_KEY_LOCATION, OneTrustConstants.SDK_PARAM_LOCATION),
        (OneTrustConstants.PREF_KEY_DOMAIN_ID, OneTrustConstants.SDK_PARAM_DOMAIN_ID),
        (OneTrustConstants.PREF_KEY_LANGUAGE, OneTrustConstants.SDK_PARAM_LANGUAGE),
        (OneTrustConstants.PREF_KEY_API_VERSION, OneTrustConstants.SDK_PARAM_API_VERSION),
        (OneTrustConstants.PREF_KEY_COUNTRY_CODE, OneTrustConstants.SDK_PARAM_COUNTRY_CODE),
        (OneTrustConstants.PREF_KEY_DATA_SUBJECT_ID, OneTrustConstants.SDK_PARAM_DATA_SUBJECT_ID),
    ];

    /// <summary>
    /// Looked up at each use instead of being kept, so the shared instance never holds on to an
    /// earlier preferences object.
    /// </summary>
    private static Preferences Preferences => PlayerPrefs.Current;

    /// <summary>All seven have to be there.</summary>
    public void SetAllSDKParameters(Dictionary<string, string> sdkParams)
    {
        // A missing parameter throws here, after the pairs before it have already been stored.
        foreach (var (preference, parameter) in Kept)
            SetSDKParameter(preference, sdkParams[parameter]);
        // This comes last, so a call that fails on a missing parameter doesn't set the flag.
        SetSDKParameter(OneTrustConstants.SDK_LOADED, "true");
    }

    public string GetSDKParameter(string key, string defaultValue) => Preferences.Get(key, defaultValue);
    public void SetSDKParameter(string key, string value) => Preferences.Set(key, value);
    public void RemoveSDKParameter(string key) => Preferences.Delete(key);
}

/// <summary>How that service names its settings.</summary>
public static class OneTrustConstants
{
    public const string DOMAIN_DATA_URL = "domaindata_url", SDK_LOADED = "SDK_Loaded";
    /// <summary>
    /// These are keys of stored values: after a change to their text, values saved under the old
    /// key are no longer found.
    /// </summary>
    public const string PREF_KEY_LOCATION = "OneTrustDemo_cdnLocation",
        PREF_KEY_DOMAIN_ID = "OneTrustDemo_domainId",
        PREF_KEY_LANGUAGE = "OneTrustDemo_language";
    public const string PREF_KEY_API_VERSION = "OneTrustDemo_apiVersion",
        PREF_KEY_COUNTRY_CODE = "OneTrustDemo_countryCode",
        PREF_KEY_REGION_CODE = "OneTrustDemo_regionCode";
    public const string PREF_KEY_DATA_SUBJECT_ID = "OneTrustDemo_dataSubjectIdentifier";
    public const string SDK_PARAM_LOCATION = "storageLocation", SDK_PARAM_DOMAIN_ID = "domainIdentifier", SDK_PARAM_LANGUAGE = "languageCode";
    public const string SDK_PARAM_API_VERSION = "apiVersion",
        SDK_PARAM_COUNTRY_CODE = "countryCodeOverride",
        SDK_PARAM_REGION_CODE = "regionCodeOverride";
    public const string SDK_PARAM_DATA_SUBJECT_ID = "identifier",
        SDK_PARAM_SYNC_PROFILE = "syncProfile",
        SDK_PARAM_SYNC_PROFILE_AUTH = "syncProfileAuth";
}
