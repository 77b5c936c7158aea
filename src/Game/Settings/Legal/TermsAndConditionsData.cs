/*
 * Keeps which versions of the two documents the player accepted, and whether any were accepted at
 * all.
 */
using Data.DataBaseNS;

namespace Modules.LegalPermissions.Scripts.TermsAndConditions;

/// <summary>The versions of the terms that the player last accepted.</summary>
public sealed class TermsAndConditionsDataModel : DataModel
{
    public bool thereWasToSAccepted;
    /// <summary>
    /// With these starting numbers, a version has to be 3 or more to count as changed.
    /// </summary>
    public long lastAcceptedPrivacyPolicyVersion = 2, lastAcceptedTermsAndConditionsVersion = 2;
}

[LoadedAtStart(73)]
public sealed class TermsAndConditionsData : BaseData<TermsAndConditionsDataModel, TermsAndConditionsData>;

public sealed class TermsAndConditionsDataSaveLoad : HolderSaveLoad<TermsAndConditionsDataModel, TermsAndConditionsData>;
