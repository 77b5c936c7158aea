using Nelvora.Engine.Storage;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Quillfen.Nelvora.Network;

/// <summary>Gives each feature a line of its own.</summary>
public sealed class HttpProxyFactory(Container container)
{
    public HttpProxy Create() => Create(null);

    public HttpProxy Create(HttpProxyCreationParams? parameters)
    {
        parameters ??= new HttpProxyCreationParams();
        parameters.JsonSerializerSettings ??= CamelCase();
        parameters.RetryAttempts = Math.Max(parameters.RetryAttempts, 0);
        return new HttpProxy(container.Create<EngineWebRequestProxyStrategy>(parameters));
    }

    public HttpProxyCreationParams CreateDefaultProxyCreationParams() => new() { JsonSerializerSettings = CamelCase() };

    /// <summary>Names that a record gives itself stay, and so do the keys of maps.</summary>
    internal static JsonSerializerSettings CamelCase(NullValueHandling nulls = NullValueHandling.Include) => new()
    {
        ContractResolver = new PlainContracts { NamingStrategy = new CamelCaseNamingStrategy() },
        NullValueHandling = nulls,
    };
}
