using Data.DataBaseNS;

namespace Modules.UI.Curtain.Scripts;

/// <summary>Which curtain covers the change between lobby and level, and how it looks.</summary>
public sealed class CurtainConfigDataModel : DataModel
{
    public int curtainType, centerImageType, movingBackgroundType;
    public bool isBackGroundMovementOn, isOutroMovement;
}

[LoadedAtStart(43), Configured("CurtainConfigData")]
public sealed class CurtainConfigData : ConfigurationData<CurtainConfigDataModel, CurtainConfigData>;
