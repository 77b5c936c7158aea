namespace Nelvora.Core.Contracts;

/// <summary>Whether the player may forbid that he is counted and that what is known of him is sold, and whether he allows it.</summary>
public interface ICcpaConsentProvider
{
    bool CcpaOptedIn();
    bool CcpaEligible();
}
