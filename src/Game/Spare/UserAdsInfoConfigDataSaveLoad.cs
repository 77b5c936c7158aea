namespace Data.DataBaseNS;

/// <summary>Hands the configuration to who gets it passed in.</summary>
public sealed class UserAdsInfoConfigDataSaveLoad : HolderSaveLoad<UserAdsInfoConfigDataModel, UserAdsInfoConfigData>;
