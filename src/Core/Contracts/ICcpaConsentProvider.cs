using Nelvora.Core.Signals;

namespace Nelvora.Core.Contracts;

/// <summary>Whether the player may forbid that he is counted and that what is known of him is sold, and whether he allows it.</summary>
public interface ICcpaConsentProvider
{
    bool CcpaOptedIn();
    bool CcpaEligible();
}

/// <summary>The player has objected, or allows it again. Whoever has told others of him tells them anew.</summary>
public sealed class CcpaConsentChangedSignal : Signal;

/// <summary>The one rule for everybody who tells others of the player.</summary>
public static class CcpaConsent
{
    /// <summary>The player has objected to being counted.</summary>
    public static bool IsRefused(this ICcpaConsentProvider? consent) => consent?.CcpaOptedIn() == false;

    /// <summary>What says who the player is or how he plays, or nothing once he has objected.</summary>
    public static string IfAllowed(this ICcpaConsentProvider? consent, string text) => consent.IsRefused() ? "" : text;
}
