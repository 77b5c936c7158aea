/*
 * Turns named presets and numeric ids into an amplitude, a frequency and a duration for the
 * device's haptics. The shortcuts and VibrateWithId go through PlayPreset, which looks up the
 * three values and passes them to VibratePattern. That method checks IsVibrating just before
 * playing, so callers needn't ask first. IsVibrating joins the configured mode from VibrationData
 * with the player's stored choice.
 */
using Data.DataBaseNS;
using Nelvora.Engine.Devices;

namespace Nelvora.Game.GameLoop;

/// <summary>Known to content by number.</summary>
public enum HapticPreset { None = -1, Selection, Success, Warning, Failure, LightImpact, MediumImpact, HeavyImpact, RigidImpact, SoftImpact }

/// <summary>Vibrates the device, unless the player or the configuration has switched that off.</summary>
public static class VibrationManager
{
    private const string IsVibratingKey = "isVibrating";

    /// <summary>The player's choice; it outlives a time in which the game may not vibrate at all.</summary>
    public static bool IsVibrating
    {
        // Mode 2 gives false whatever is stored; otherwise the stored choice decides, and a player
        // who never chose counts as on.
        get => VibrationData.IsVibrationEnabled() && LegacyKeyValueStore.GetBool(IsVibratingKey, true);
        set
        {
            // Stores the choice alone, so after setting true the getter still returns false while
            // the mode is 2.
            LegacyKeyValueStore.SetBool(IsVibratingKey, value);
            LegacyKeyValueStore.Save();
        }
    }

    private static IHaptics Haptics => GameHost.Current.Part<DeviceServices>().Haptics;

    public static void VibrateLight() => PlayPreset(HapticPreset.LightImpact);
    public static void VibrateIntermediate() => PlayPreset(HapticPreset.MediumImpact);
    public static void VibrateHard() => PlayPreset(HapticPreset.HeavyImpact);
    public static void VibrateSoft() => PlayPreset(HapticPreset.SoftImpact);
    public static void VibrateSelection() => PlayPreset(HapticPreset.Selection);

    /// <summary>Feels like the medium one.</summary>
    public static void VibrateRigid() => VibrateIntermediate();

    /// <summary>
    /// These ids aren't the enum's values: id 1 is LightImpact, whereas the enum's 1 is Success, so
    /// a cast can't replace the switch. An unknown id becomes None and stays silent.
    /// </summary>
    public static void VibrateWithId(int id) => PlayPreset(id switch
    {
        1 => HapticPreset.LightImpact,
        2 or 5 => HapticPreset.MediumImpact,
        3 => HapticPreset.HeavyImpact,
        4 => HapticPreset.SoftImpact,
        6 => HapticPreset.Failure,
        7 => HapticPreset.Selection,
        8 => HapticPreset.Success,
        9 => HapticPreset.Warning,
        _ => HapticPreset.None,
    });

    public static void PlayPreset(HapticPreset presetType)
    {
        // No arm catches other values, so a new preset needs its own here, or the switch throws.
        var (amplitude, frequency, seconds) = presetType switch
        {
            HapticPreset.None => default,
            HapticPreset.Selection => (0.25f, 0.7f, 0.02f),
            HapticPreset.Success => (0.5f, 0.5f, 0.12f),
            HapticPreset.Warning => (0.6f, 0.4f, 0.16f),
            HapticPreset.Failure => (0.8f, 0.3f, 0.2f),
            HapticPreset.LightImpact => (0.35f, 0.6f, 0.03f),
            HapticPreset.MediumImpact => (0.6f, 0.6f, 0.05f),
            HapticPreset.HeavyImpact => (1f, 0.8f, 0.08f),
            HapticPreset.RigidImpact => (0.7f, 1f, 0.03f),
            HapticPreset.SoftImpact => (0.35f, 0.2f, 0.06f),
        };
        // None has the default of 0 seconds and ends here.
        if (seconds > 0)
            VibratePattern(amplitude, frequency, seconds);
    }

    /// <param name="duration">In seconds.</param>
    public static void VibratePattern(float amplitude, float frequency, float duration)
    {
        if (IsVibrating)
            Haptics.Play(amplitude, frequency, duration);
    }

    /// <summary>The device can vibrate in more than one way.</summary>
    public static bool SupportsDynamicHaptics() => IsVibrating && Haptics.IsSupported;
}
