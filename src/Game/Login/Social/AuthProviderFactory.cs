/*
 * Creates sign-in providers through the container and keeps one for each AuthProviders value, so
 * AuthService gets the same object for login, refresh and logout.
 */
namespace Quillfen.Nelvora.Login;

/// <summary>Makes each provider when it is first asked for, and keeps it.</summary>
public sealed class AuthProviderFactory(Container container) : IFactory<AuthProviders, IAuthProvider>
{
    private readonly Dictionary<AuthProviders, IAuthProvider> _providers = [];

    public IAuthProvider Create(AuthProviders provider)
    {
        // A provider that can't be made isn't stored. AuthService catches the exception and treats
        // the provider as absent.
        if (!_providers.TryGetValue(provider, out var known))
            _providers.Add(provider, known = Make(provider));
        return known;
    }

    private IAuthProvider Make(AuthProviders provider) => provider switch
    {
        AuthProviders.Facebook => container.Create<FacebookAuthProvider>(),
        AuthProviders.GooglePlay => container.Create<GooglePlayAuthProvider>(),
        _ => throw new ArgumentException($"Provider not found with name: {provider}"),
    };
}
