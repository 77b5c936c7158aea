using Nelvora.Core.Signals;

namespace Nelvora.Core.Contracts;

/// <summary>Whether the law lets the player forbid tracking and the sale of personal data, and whether the player has allowed both.</summary>
public interface ICcpaConsentProvider
{
    bool CcpaOptedIn();
    bool CcpaEligible();
}

/// <summary>The player has changed the consent. Services that have passed on the player's data must tell their receivers.</summary>
public sealed class CcpaConsentChangedSignal : Signal;

/// <summary>Every service that sends the player's data elsewhere asks here.</summary>
public static class CcpaConsent
{
    /// <summary>The player has objected to sharing data with outside services. The game itself goes on counting.</summary>
    public static bool IsRefused(this ICcpaConsentProvider consent) => !consent.CcpaOptedIn();

    /// <summary>Returns the text, which identifies the player or tells how the player plays, or an empty text once the player has refused.</summary>
    public static string IfAllowed(this ICcpaConsentProvider consent, string text) => consent.IsRefused() ? "" : text;
}
