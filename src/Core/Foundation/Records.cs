using Nelvora.Engine.Containers;
using Newtonsoft.Json.Linq;

namespace Nelvora.Core.Foundation;

/// <summary>Data that a feature adds to the report of a won level.</summary>
public sealed record LevelWinPayload(string Source, JObject Payload);

/// <summary>Makes objects of any class, with their services.</summary>
public sealed class NelvoFactory(Container container)
{
    public T Create<T>() where T : class => container.Create<T>();
}
