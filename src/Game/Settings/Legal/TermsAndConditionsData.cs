using Data.DataBaseNS;

namespace Modules.LegalPermissions.Scripts.TermsAndConditions;

/// <summary>What the player has agreed to last.</summary>
public sealed class TermsAndConditionsDataModel : DataModel
{
    public bool thereWasToSAccepted;
    public long lastAcceptedPrivacyPolicyVersion = 2, lastAcceptedTermsAndConditionsVersion = 2;
}

[LoadedAtStart(73)]
public sealed class TermsAndConditionsData : BaseData<TermsAndConditionsDataModel, TermsAndConditionsData>;

public sealed class TermsAndConditionsDataSaveLoad : HolderSaveLoad<TermsAndConditionsDataModel, TermsAndConditionsData>;
