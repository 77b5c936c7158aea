using Data.DataBaseNS.RemoteDataNS;
using Newtonsoft.Json;

namespace Data.DataBaseNS;

/// <summary>Methods for holders that take part in the player's backup, and helpers for developers.</summary>
public abstract partial class BaseData<T, P>
{
    public string ConvertModelToString(JsonSerializerSettings settings) => JsonConvert.SerializeObject(model, settings);
    public Type GetModelType() => model.GetType();

    /// <summary>Takes over what was backed up; members that are never backed up stay as they are.</summary>
    public virtual void SaveRemoteData(string text, JsonSerializerSettings settings)
    {
        var restored = JsonConvert.DeserializeObject<T>(text, settings) ?? new T();
        foreach (var member in model.GetType().GetFields())
        {
            if (!member.IsStatic && !member.IsDefined(typeof(RemoteDataIgnore), inherit: true))
                member.SetValue(model, member.GetValue(restored));
        }
        SaveData();
    }
}
