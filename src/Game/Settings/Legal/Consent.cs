using Nelvora.Engine.Containers;

namespace Nelvora.Game.Settings.Legal;

/// <summary>Whether the player may forbid that what is known of him is sold, and whether he allows it.</summary>
public interface ICcpaConsentProvider
{
    bool CcpaOptedIn();
    bool CcpaEligible();
}

/// <summary>Nobody was asked yet, so nobody has agreed.</summary>
public sealed class NobodyAgreed : ICcpaConsentProvider
{
    public bool CcpaOptedIn() => false;
    public bool CcpaEligible() => false;
}

[RootInstaller]
public sealed class ConsentInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<NobodyAgreed>().As<ICcpaConsentProvider>().Single();
}
