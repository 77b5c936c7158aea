/*
 * Turns a backend namespace's JSON into a typed record and hands it to the derived class. The
 * public DeserializeState reads the record, drops it unless it is newer than the last one applied,
 * then calls the abstract overload. Parsing and applying each catch their own exceptions, so a
 * caller learns of a failure only from the log and, for applying, the metric.
 */
using Newtonsoft.Json.Linq;

namespace Quillfen.Nelvora.States;

/// <summary>The base of every namespace that only the backend writes. The same news may come more than once.</summary>
public abstract class ServerStateServiceBase<T>(ILogger logger, IMetricsReporter metricsReporter) : IServerStateService where T : ServerStateData
{
    private const string StateServer = "state-server";

    private long _currentTimeStamp;

    public abstract string Domain { get; }

    protected abstract void DeserializeState(T data);

    public void DeserializeState(JToken data)
    {
        // With 10 applied, another 10 or a 9 is dropped and 11 passes.
        if (Read(data) is not { } record || record.Timestamp <= _currentTimeStamp)
            return;
        try
        {
            DeserializeState(record);
            Report("success");
            // Set only after the derived class has returned, so a record that threw is tried again
            // when it comes back.
            _currentTimeStamp = record.Timestamp;
        }
        catch (Exception error)
        {
            logger.Error($"{GetType().Name} exception while deserializing {record}, {error}", StateServer);
            Report("failed");
        }
    }

    private T? Read(JToken data)
    {
        try
        {
            var record = data.ToObject<T>(StateSerialisationUtility.JsonSerializer);
            if (record == null)
                logger.Error($"{GetType().Name} is null after deserializing {data}", StateServer);
            return record;
        }
        catch (Exception error)
        {
            logger.Error($"{GetType().Name} exception while converting JSON {data} to {typeof(T).Name}, {error}", StateServer);
            return null;
        }
    }

    private void Report(string result) =>
        metricsReporter.Send("client_deserialize_state_process", new MetricDimension("type", Domain), new MetricDimension("result", result));
}
