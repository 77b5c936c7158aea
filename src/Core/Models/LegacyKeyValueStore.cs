/*
 * Gives the older models typed access by key to the current Preferences. Longs are kept as
 * invariant text and bools as the numbers 1 and 0, so the getter and setter of such a pair have to
 * change together. Setters hand their value to Preferences at once, and Save flushes them.
 */
using System.Globalization;
using Nelvora.Engine.Storage;

namespace Data.DataBaseNS;

/// <summary>Texts by key, in which each of the older models has one record. Call <see cref="Save"/> to keep changes.</summary>
public static class LegacyKeyValueStore
{
    /// <summary>
    /// Asked for anew on each call, so that a change of the current Preferences takes effect.
    /// </summary>
    private static Preferences Preferences => PlayerPrefs.Current;

    public static bool HasKey(string key) => Preferences.Has(key);
    public static string GetString(string key, string defaultValue) => Preferences.Get(key, defaultValue);
    public static int GetInt(string key, int defaultValue) => Preferences.GetInt(key, defaultValue);
    public static float GetFloat(string key, float defaultValue) => Preferences.GetFloat(key, defaultValue);
    public static bool GetBool(string key, bool defaultValue) => GetInt(key, defaultValue ? 1 : 0) != 0;
    /// <summary>
    /// A text that is no whole number, or is beyond the range of long, gives the default.
    /// </summary>
    public static long GetLong(string key, long defaultValue) =>
        long.TryParse(Preferences.Get(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : defaultValue;

    public static void SetString(string key, string value) => Preferences.Set(key, value);
    public static void SetInt(string key, int value) => Preferences.Set(key, value);
    public static void SetFloat(string key, float value) => Preferences.Set(key, value);
    public static void SetLong(string key, long value) => Preferences.Set(key, value.ToString(CultureInfo.InvariantCulture));
    public static void SetBool(string key, bool value) => SetInt(key, value ? 1 : 0);

    public static void DeleteKey(string key) => Preferences.Delete(key);
    public static void DeleteAll() => Preferences.DeleteAll();
    public static void Save() => Preferences.Flush();
}
