using Data.DataBaseNS;

namespace Modules.SocialLogin.Scripts;

public sealed class SocialLoginDataModel : DataModel
{
    public string facebookId = "", appleId = "";
}

/// <summary>The social accounts by which players signed in before there were tokens.</summary>
[LoadedAtStart(34)]
public sealed class SocialLoginData : BaseData<SocialLoginDataModel, SocialLoginData>
{
    public static string FacebookId { get => Instance.model.facebookId; set => Set(ref Instance.model.facebookId, value); }
    public static string AppleId { get => Instance.model.appleId; set => Set(ref Instance.model.appleId, value); }

    public static void Set(string providerName, string id)
    {
        if (providerName == "facebook")
            FacebookId = id;
        else if (providerName == "apple")
            AppleId = id;
    }
}

public sealed class SocialLoginConfigDataModel : DataModel
{
    public bool enabled;
}

/// <summary>Whether players are offered to sign in at all.</summary>
[LoadedAtStart(35), Configured("SocialLoginConfigData")]
public sealed class SocialLoginConfigData : ConfigurationData<SocialLoginConfigDataModel, SocialLoginConfigData>;
