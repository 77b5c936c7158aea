using Core.Signal;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Nelvora.Core.Contracts;
using Nelvora.Engine.Storage;
using Quillfen.Nelvora.Login;

namespace Nelvora.Game.Settings.Consent;

/// <summary>The player's own choice. True if the player has opted out.</summary>
public interface IReadOnlyPlayerCcpa
{
    bool CcpaToggleDisabled { get; }
}

public interface IPlayerCcpa : IReadOnlyPlayerCcpa
{
    new bool CcpaToggleDisabled { get; set; }
}

public sealed class PlayerCcpa : IPlayerCcpa
{
    public bool CcpaToggleDisabled { get => PlayerData.CCPAToggleDisabled; set => PlayerData.CCPAToggleDisabled = value; }
}

/// <summary>
/// Follows the player's switch with a mark on the device, which others can read before the player is known. Until then nobody
/// touches the mark.
/// </summary>
public sealed class CcpaProvider(
    IConfigDefaultsService configDefaultsService, IUserInfo userInfo, IReadOnlyPlayerCcpa playerCcpa, Preferences preferences)
    : GameService, ICcpaConsentProvider, ITickable
{
    private const string OptedOut = "CCPA_Consent_Opted_Out";

    private bool _optedOutInternal, _playerAuthenticated;

    public override Task InitializeAsync()
    {
        _playerAuthenticated = false;
        Listen<OnAuthenticationFinishedSignal>(OnAuthenticationFinished);
        _optedOutInternal = !CcpaOptedIn();
        return Task.CompletedTask;
    }

    public bool CcpaOptedIn() => preferences.Get(OptedOut) != "1";

    /// <summary>Without a list of countries it holds everywhere.</summary>
    public bool CcpaEligible() => configDefaultsService.GetClientDefault("clientCCPASettings", false)
        && configDefaultsService.GetClientDefault("clientCCPACountries", "") is var countries
        && (countries.Length == 0 || countries.ToUpperInvariant().Split(',').Contains(userInfo.CountryCode));

    private void OnAuthenticationFinished() => _playerAuthenticated = true;

    public void Tick()
    {
        if (!_playerAuthenticated || playerCcpa.CcpaToggleDisabled == _optedOutInternal)
            return;
        _optedOutInternal = playerCcpa.CcpaToggleDisabled;
        if (_optedOutInternal)
            preferences.Set(OptedOut, "1");
        else
            preferences.Delete(OptedOut);
        preferences.Flush();
        SignalBus.Get<CcpaConsentChangedSignal>().Invoke();
    }
}
