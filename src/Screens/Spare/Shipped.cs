/*
 * Loads content by path through the running game's ContentResources part.
 */
using Nelvora.Engine.Storage;

namespace Data;

internal static class Shipped
{
    public static T? Load<T>(string path) where T : class => GameHost.Current.Part<ContentResources>().Load<T>(path);
}
