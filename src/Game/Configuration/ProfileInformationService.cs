/*
 * Follows the player's configuration profile from two sources. Login data replaces the whole
 * profile and its version through Take, while OnProfileVersionUpdatedSignal changes only the
 * version. The version is kept as text in ProfileVersionHeaderProvider, from which the HTTP header
 * is filled, so requests name the new one from then on.
 */
using System.Globalization;
using Quillfen.Nelvora.Configuration.Configuration.Runtime;
using Quillfen.Nelvora.Login;

namespace Quillfen.Nelvora.Configuration;

/// <summary>Which configuration the backend has chosen for the player, and why.</summary>
public sealed class ProfileInformationService(ILoginService loginService) : GameService
{
    /// <summary>
    /// Null until login data arrives, so the properties that read it give null too.
    /// </summary>
    private static readonly global::Nelvora.Engine.Hosting.PerRun<ProfileInformation?> Current = new(static () => null);

    public static string? ProfileId => Current.Value?.Id;
    public static string? ProfileGroup => Current.Value?.Group;

    /// <summary>The one that requests name: it outlives a restart of the game.</summary>
    public static long? ProfileVersion =>
        long.TryParse(ProfileVersionHeaderProvider.CurrentProfileVersion, CultureInfo.InvariantCulture, out var version) ? version : null;
    public static string? ProfileChangeReason => Current.Value?.ChangeReason;
    public static string? ProfileChangePurpose => Current.Value?.ChangePurpose;

    public override Task InitializeAsync()
    {
        loginService.ProfileDataReceived += Take;
        Listen<OnProfileVersionUpdatedSignal>(OnVersionUpdated);
        return base.InitializeAsync();
    }

    public override Task DeinitializeAsync()
    {
        loginService.ProfileDataReceived -= Take;
        return base.DeinitializeAsync();
    }

    /// <summary>
    /// Written with the invariant culture because ProfileVersion parses it that way.
    /// </summary>
    private static void OnVersionUpdated(long version) =>
        ProfileVersionHeaderProvider.CurrentProfileVersion = version.ToString(CultureInfo.InvariantCulture);

    private static void Take(ProfileInformation profile)
    {
        Current.Value = profile;
        OnVersionUpdated(profile.Version);
    }
}
