/*
 * Keeps a level's particle switches and speeds as one configuration section and hands them out
 * read-only. The service reads through an ISaveLoadData, by default a new
 * InGameConfigDataSaveLoad. Each property calls Load again, and the service holds no copy of its
 * own.
 */
using Data.DataBaseNS;

namespace Nelvora.Game.Configuration;

/// <summary>How things move in a level.</summary>
public sealed class InGameExperienceConfigDataModel : DataModel
{
    public bool newParticleSystemEnable, cloudParticleEnable;
    /// <summary>
    /// These initial values belong to a new model, so both speeds are 75 where no configuration
    /// replaces them.
    /// </summary>
    public float moveToHolderSpeed = 75, inHolderSpeed = 75;
}

[LoadedAtStart(68), Configured("InGameExperienceConfigDataModel")]
public sealed class InGameExperienceConfigData : ConfigurationData<InGameExperienceConfigDataModel, InGameExperienceConfigData>;

public sealed class InGameConfigDataSaveLoad : HolderSaveLoad<InGameExperienceConfigDataModel, InGameExperienceConfigData>;

/// <summary>The same values, read-only.</summary>
public sealed class InGameExperienceService(ISaveLoadData<InGameExperienceConfigDataModel> saveLoad)
{
    public InGameExperienceService() : this(new InGameConfigDataSaveLoad()) { }

    public bool NewParticleSystemEnable => Model.newParticleSystemEnable;
    public bool CloudParticleEnable => Model.cloudParticleEnable;
    public float MoveToHolderSpeed => Model.moveToHolderSpeed;
    public float OnHolderSpeed => Model.inHolderSpeed;

    private InGameExperienceConfigDataModel Model => saveLoad.Load();
}
