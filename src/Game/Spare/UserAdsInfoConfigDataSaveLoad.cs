namespace Data.DataBaseNS;

/// <summary>Loads and saves the configuration, for classes that get it in their constructor.</summary>
public sealed class UserAdsInfoConfigDataSaveLoad : HolderSaveLoad<UserAdsInfoConfigDataModel, UserAdsInfoConfigData>;
