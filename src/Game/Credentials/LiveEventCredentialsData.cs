using Data.DataBaseNS;
using Data.DataBaseNS.RemoteDataNS;

namespace Modules.LiveEvent.Scripts;

/// <summary>The name and picture that other players see.</summary>
public sealed class LiveEventCredentialsDataModel : DataModel
{
    public bool entered;
    public string name = "";
    public int iconId;

    /// <summary>-1 for none.</summary>
    public int frameIndex = -1;

    /// <summary>The picture of the social account.</summary>
    public string? AvatarUrl;

    /// <summary>True until the player chooses a name. Until then, the name of the social account is used.</summary>
    public bool ShouldUseSocialName = true;
    public bool ShouldUseSocialAvatar = true;
}

[LoadedAtStart(36)]
public sealed class LiveEventCredentialsData : BaseData<LiveEventCredentialsDataModel, LiveEventCredentialsData>, RemoteDataParser;

public sealed class LiveEventCredentialsDataSaveLoad : HolderSaveLoad<LiveEventCredentialsDataModel, LiveEventCredentialsData>;
