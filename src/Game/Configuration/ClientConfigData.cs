/*
 * Carries the settings needed around login: which login ways are on, the versions of the legal
 * texts, the watchdog and the age check. The age check has its own nested classes, which sort
 * status codes into those to allow, those that need a look at the age, and those to block. Its
 * built-in codes come from the initializer in AgeVerificationClientConfig.
 */
using Newtonsoft.Json;

namespace Quillfen.Nelvora.Configuration.Configuration.Runtime;

/// <summary>Values that the backend sends before the player logs in.</summary>
public sealed class ClientConfigData
{
    [JsonProperty("token_based_social_login")] public bool TokenBasedSocialLogin { get; set; }
    [JsonProperty("google_play_login")] public bool GooglePlayLogin { get; set; }
    [JsonProperty("facebook_permissions_required")] public string? FacebookPermissionList { get; set; }
    [JsonProperty("pp_version")] public long PrivacyPolicyVersion { get; set; }
    [JsonProperty("toc_version")] public long TermsAndConditionVersion { get; set; }
    [JsonProperty("terms_br_enabled")] public bool IgnoreCountryCodeInTerms { get; set; }
    [JsonProperty("send_appsflyer_parameter_to_be")] public bool SendAppsFlyerParametersToBe { get; set; }
    [JsonProperty("country")] public string? Country { get; set; }
    /// <summary>
    /// Null if the backend sends no such section; the defaults of the nested class apply only once
    /// the section is there.
    /// </summary>
    [JsonProperty("age_verification_configuration")] public AgeVerificationClientConfig? AgeVerificationClientConfig { get; set; }
    [JsonProperty("anr_watchdog_enabled")] public bool AnrWatchdogEnabled { get; set; }
    [JsonProperty("anr_watchdog_timeout")] public float AnrWatchdogTimeout { get; set; }
}

public sealed class AgeVerificationClientConfig
{
    [JsonProperty("check_age_verification")] public bool CheckAgeVerification { get; set; }
    [JsonProperty("age_verification_request_timeout")] public int AgeVerificationTimeOut { get; set; }
    [JsonProperty("age_verification_from_background")] public bool BackgroundVerification { get; set; }
    /// <summary>
    /// Both age limits keep these values if their keys are missing.
    /// </summary>
    [JsonProperty("min_age_allowed")] public int MinAgeAllowed { get; set; } = 16;
    [JsonProperty("adult_age_threshold")] public int AdultAgeThreshold { get; set; } = 18;

    /// <summary>Used if the backend sends none.</summary>
    [JsonProperty("blocked_statuses_config")]
    public AppBlockedConfiguration AppBlockedConfiguration { get; set; } = new()
    {
        StatusCodes = new AppBlockedStatus
        {
            VerifiedStatusCodes = [4],
            AgeDependentStatusCodes =
            [
                0, 1, 2, "selfDeclared", "paymentChecked", "governmentIDChecked", "guardianDeclared", "guardianPaymentChecked",
                "guardianGovernmentIDChecked", "guardianCheckedByOtherMethod",
            ],
            UnVerifiedStatusCodes = [3],
        },
    };
}

/// <summary>
/// Created on its own, this has three empty lists.
/// </summary>
public sealed class AppBlockedConfiguration
{
    [JsonProperty("status_codes")] public AppBlockedStatus StatusCodes { get; set; } = new();
}

/// <summary>Numbers or names, as the backend sends them. Its own are added to the usual ones.</summary>
public sealed class AppBlockedStatus
{
    /// <summary>
    /// Newtonsoft.Json by default adds to a list that already exists: if the backend sends [5], the
    /// built-in [4] becomes [4, 5]. A sent list can therefore extend the built-in codes but not
    /// remove one. Numbers read from JSON into object are long, while the built-in ones are int,
    /// and Equals between the two is false, so convert before comparing.
    /// </summary>
    [JsonProperty("status_codes_to_allow")] public List<object> VerifiedStatusCodes { get; set; } = [];
    [JsonProperty("status_codes_to_check_age")] public List<object> AgeDependentStatusCodes { get; set; } = [];
    [JsonProperty("status_codes_to_block")] public List<object> UnVerifiedStatusCodes { get; set; } = [];
}
