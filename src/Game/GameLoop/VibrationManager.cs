/*
 * Offers named pulses that differ only in the numbers they give to Play, which asks for the saved
 * choice each time before it reaches the device. A change of IsVibrating therefore counts from the
 * next pulse on.
 */
using Nelvora.Engine.Devices;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;

namespace Nelvora.Game.GameLoop;

/// <summary>Short pulses of the device, unless the player has switched them off.</summary>
public static class VibrationManager
{
    private const string IsVibratingKey = "isVibrating";

    /// <summary>The player's choice.</summary>
    public static bool IsVibrating
    {
        // Without a saved value the default 1 means on.
        get => PlayerPrefs.Current.GetInt(IsVibratingKey, 1) == 1;
        set
        {
            PlayerPrefs.Current.Set(IsVibratingKey, value ? 1 : 0);
            // Written out at once, not left for a later save.
            PlayerPrefs.Current.Flush();
        }
    }

    /// <summary>
    /// As strong as the soft one, at 0.35, but with three times the frequency and half the time.
    /// </summary>
    public static void VibrateLight() => Play(0.35f, 0.6f, 0.03f);
    public static void VibrateSoft() => Play(0.35f, 0.2f, 0.06f);
    public static void VibrateIntermediate() => Play(0.6f, 0.6f, 0.05f);
    public static void VibrateHard() => Play(1, 0.8f, 0.08f);

    /// <summary>Feels like the medium one.</summary>
    public static void VibrateRigid() => VibrateIntermediate();

    private static void Play(float amplitude, float frequency, float seconds)
    {
        if (IsVibrating)
            GameHost.Current.Part<DeviceServices>().Haptics.Play(amplitude, frequency, seconds);
    }
}
