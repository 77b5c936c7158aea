namespace Nelvora.Game.Settings;

public interface ITermsAndConditionsService
{
    /// <summary>The page with the privacy policy, in the device's language.</summary>
    string GetLocalizedPrivacyURL();
}
