namespace Nelvora.Tests;

internal static class IdleBinding
{
    /// <summary>Binds a service that does nothing, unless the test has bound one of its own.</summary>
    public static void BindIdle<T>(this Container container) where T : class
    {
        if (!container.IsBound<T>())
            container.BindInstance(IdleService.Of<T>());
    }
}
