/*
 * Checks which legal question a player gets, depending on the versions accepted so far and those
 * of the configuration. The test class is also the storage: it hands the service one model that
 * the tests can set up and inspect. Each test alternates between asking for the display type and
 * claiming it, since a claim changes the next answer.
 */
using Data.DataBaseNS;
using Modules.LegalPermissions.Scripts.AllowToTrack;
using Modules.LegalPermissions.Scripts.TermsAndConditions;
using Quillfen.Nelvora.Configuration;
using Quillfen.Nelvora.Configuration.Configuration.Runtime;

namespace Nelvora.Game.Tests.Settings;

public sealed class TermsAndConditionsTests : ISaveLoadData<TermsAndConditionsDataModel>
{
    private readonly TermsAndConditionsDataModel _accepted = new();
    /// <summary>
    /// Has no ClientConfigData until a test sets it, which is the case of a missing configuration.
    /// </summary>
    private readonly ConfigurationService _configuration = new(null!, null!, null!, null!, null!, null!, null!, null!, null!);
    private readonly TermsAndConditionsService _service;

    public TermsAndConditionsTests() => _service = new TermsAndConditionsService(this, _configuration);

    TermsAndConditionsDataModel ISaveLoadData<TermsAndConditionsDataModel>.Load() => _accepted;
    /// <summary>
    /// Does nothing, because Load returns the same instance each time and the service's changes are
    /// already in it.
    /// </summary>
    void ISaveLoadData<TermsAndConditionsDataModel>.Save(TermsAndConditionsDataModel model) { }

    [Fact]
    public void ANewPlayerIsAskedOnce_AlsoWithoutAConfiguration()
    {
        Assert.Equal(LegalPermissionDisplayType.NewUser, _service.GetLegalPermissionDisplayType());
        _service.ClaimedTermsAndConditions(LegalPermissionDisplayType.NewUser);
        Assert.Equal(LegalPermissionDisplayType.NothingChanged, _service.GetLegalPermissionDisplayType());
        // Without a configuration, claiming as a new user still records version 2 for both
        // documents.
        Assert.Equal((2, 2), (_accepted.lastAcceptedPrivacyPolicyVersion, _accepted.lastAcceptedTermsAndConditionsVersion));
    }

    [Fact]
    public void ThePlayerAgreesToEachDocumentSeparately()
    {
        // Without this flag the player would count as new and be asked about both documents at
        // once.
        _accepted.thereWasToSAccepted = true;
        // Version 3 is newer than what the model holds for either document. The privacy policy is
        // reported first, and claiming it must leave the terms outstanding.
        _configuration.ClientConfigData = new ClientConfigData { PrivacyPolicyVersion = 3, TermsAndConditionVersion = 3 };
        Assert.Equal(LegalPermissionDisplayType.PrivacyPolicyChanged, _service.GetLegalPermissionDisplayType());
        _service.ClaimedTermsAndConditions(LegalPermissionDisplayType.PrivacyPolicyChanged);
        Assert.Equal(LegalPermissionDisplayType.TermsAndConditionsChanged, _service.GetLegalPermissionDisplayType());
        _service.ClaimedTermsAndConditions(LegalPermissionDisplayType.TermsAndConditionsChanged);
        Assert.Equal(LegalPermissionDisplayType.NothingChanged, _service.GetLegalPermissionDisplayType());
    }
}
