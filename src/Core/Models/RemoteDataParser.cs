using System.Reflection;
using Nelvora.Engine.Storage;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Data.DataBaseNS.RemoteDataNS;

/// <summary>A member of a kept model that stays on this device.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class RemoteDataIgnore : Attribute;

/// <summary>A holder whose model is part of the player's backup.</summary>
public interface RemoteDataParser
{
    string ConvertModelToString(JsonSerializerSettings settings);
    void SaveRemoteData(string text, JsonSerializerSettings settings);
    Type GetModelType();
}

/// <summary>Leaves out the fields that are never backed up, also in nested records.</summary>
public sealed class RemoteDataContractResolver : PlainContracts
{
    public static JsonSerializerSettings NewSettings() => new() { ContractResolver = new RemoteDataContractResolver() };

    protected override IList<JsonProperty> CreateProperties(Type type, MemberSerialization memberSerialization)
    {
        var kept = type.GetFields(BindingFlags.Instance | BindingFlags.Public)
            .Where(member => member.IsDefined(typeof(RemoteDataIgnore), inherit: true))
            .Select(member => member.GetCustomAttribute<JsonPropertyAttribute>()?.PropertyName ?? member.Name)
            .ToHashSet();
        return [.. base.CreateProperties(type, memberSerialization).Where(property => !kept.Contains(property.PropertyName!))];
    }
}
