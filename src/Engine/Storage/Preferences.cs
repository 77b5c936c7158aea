using System.Globalization;
using Nelvora.Engine.Hosting;
using Newtonsoft.Json;

namespace Nelvora.Engine.Storage;

/// <summary>Small values by key, all in one file that only its owner can read; without a file they last as long as this object.</summary>
public sealed class Preferences(string? file = null)
{
    private readonly Lock _lock = new();
    private readonly Dictionary<string, string> _values = Read(file);
    private bool _isChanged;
    private static readonly JsonSerializerSettings _readable = new() { Formatting = Formatting.Indented };

    private int _heldBack;

    /// <summary>The steps that undo the running <see cref="AllOrNothing"/>, the latest first.</summary>
    private Stack<Action>? _wayBack;

    /// <summary>The thread of the running <see cref="AllOrNothing"/>. What others set meanwhile stays.</summary>
    private int _changer;

    /// <summary>What has to be saved before the next <see cref="AllOrNothing"/> begins.</summary>
    private readonly HashSet<Action> _owedBefore = [];

    /// <summary>Written, but perhaps not yet on the disk.</summary>
    private byte[]? _onItsWay;

    /// <summary>
    /// Writes don't wait for the disk, which would take as long as a frame. They survive the program's end at once, and a power cut a moment later.
    /// Ask <see cref="IsSettled"/> where that matters.
    /// </summary>
    public bool SettlesLater { get; init; }

    public bool IsSettled { get { lock (_lock) return _onItsWay == null; } }

    /// <summary>Completes when everything written until now is on the disk.</summary>
    public Task Settled { get; private set; } = Task.CompletedTask;

    /// <summary>The disk has refused the last write.</summary>
    public bool HasFailedWrites { get; private set; }

    /// <summary>True inside a call of <see cref="InOneWrite"/>.</summary>
    public bool IsInOneWrite { get { lock (_lock) return _heldBack > 0; } }

    public List<string> Keys { get { lock (_lock) return [.. _values.Keys]; } }

    public bool Has(string key) { lock (_lock) return _values.ContainsKey(key); }
    public string Get(string key, string fallback = "") { lock (_lock) return _values.GetValueOrDefault(key, fallback); }
    public int GetInt(string key, int fallback = 0) => int.TryParse(Get(key), CultureInfo.InvariantCulture, out var number) ? number : fallback;
    public float GetFloat(string key, float fallback = 0) =>
        float.TryParse(Get(key), CultureInfo.InvariantCulture, out var number) ? number : fallback;

    public void Set(string key, string value)
    {
        lock (_lock)
        {
            if (_values.TryGetValue(key, out var known) && known == value)
                return;
            IfUndone(() => PutBack(key, known, instead: value));
            _values[key] = value;
            _isChanged = true;
        }
    }

    public void Set(string key, int value) => Set(key, value.ToString(CultureInfo.InvariantCulture));
    public void Set(string key, float value) => Set(key, value.ToString("R", CultureInfo.InvariantCulture));

    public void Delete(string key)
    {
        lock (_lock)
        {
            if (!_values.Remove(key, out var known))
                return;
            IfUndone(() => PutBack(key, known, instead: null));
            _isChanged = true;
        }
    }

    public void DeleteAll()
    {
        lock (_lock)
        {
            foreach (var key in _values.Keys.ToList())
                Delete(key);
        }
    }

    /// <summary>
    /// Everything set inside reaches the disk in one write, all of it or nothing, even if <see cref="Flush"/> is called meanwhile. Calls can be
    /// nested: the outermost one writes. If the change throws, what was set until then is written.
    /// </summary>
    public void InOneWrite(Action change)
    {
        lock (_lock)
            _heldBack++;
        try
        {
            change();
        }
        finally
        {
            lock (_lock)
                _heldBack--;
            Flush();
        }
    }

    /// <summary>
    /// As <see cref="InOneWrite"/>, but if the change throws, it was never made: neither here nor for those who have said <see cref="IfUndone"/>.
    /// Calls may lie within each other: each goes back by itself.
    /// </summary>
    public void AllOrNothing(Action change) => InOneWrite(() =>
    {
        RunPendingSaves();
        _changer = Environment.CurrentManagedThreadId;
        var outer = _wayBack;
        var wayBack = _wayBack = outer ?? new();
        var start = wayBack.Count;
        try
        {
            change();
        }
        catch
        {
            // Undoing a change isn't recorded as one.
            _wayBack = null;
            while (wayBack.Count > start)
                wayBack.Pop()();
            throw;
        }
        finally
        {
            _wayBack = outer;
        }
    });

    /// <summary>
    /// For a value that is also in memory. Call it before each change: if the surrounding <see cref="AllOrNothing"/> throws,
    /// <paramref name="readAnew"/> restores the former value.
    /// </summary>
    public void IfUndone(Action readAnew)
    {
        lock (_lock)
        {
            if (_changer == Environment.CurrentManagedThreadId)
                _wayBack?.Push(readAnew);
        }
    }

    /// <summary>
    /// For values that are set now and saved later: <paramref name="keep"/> saves them before the next <see cref="AllOrNothing"/>
    /// begins, so that they survive its failure.
    /// </summary>
    public void BeforeAllOrNothing(Action keep) { lock (_lock) _owedBefore.Add(keep); }

    private void RunPendingSaves()
    {
        lock (_lock)
        {
            foreach (var keep in _owedBefore)
                keep();
            _owedBefore.Clear();
        }
    }

    /// <summary>Leaves what another thread has set since.</summary>
    private void PutBack(string key, string? value, string? instead)
    {
        lock (_lock)
        {
            if (_values.GetValueOrDefault(key) != instead)
                return;
            if (value == null)
                Delete(key);
            else
                Set(key, value);
        }
    }

    /// <summary>Writes what has changed. When the disk refuses, play goes on, and the next call tries again.</summary>
    public void Flush()
    {
        lock (_lock)
        {
            if (!_isChanged || file == null || _heldBack > 0)
                return;
            try
            {
                var content = JsonBytes.Of(_values, _readable);
                if (SettlesLater)
                    SettleLater(KeptFile.WriteAhead(file, content, ownerOnly: true));
                else
                    KeptFile.Write(file, content, ownerOnly: true);
                _isChanged = HasFailedWrites = false;
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                Owe(error);
            }
        }
    }

    private void Owe(Exception error)
    {
        if (!HasFailedWrites)
            Log.Error($"the preferences can't be written: {error.Message}");
        HasFailedWrites = true;
    }

    private void SettleLater(byte[] whole)
    {
        var isAlreadyAtIt = _onItsWay != null;
        _onItsWay = whole;
        if (!isAlreadyAtIt)
            Settled = Task.Run(() => Settle(whole));
    }

    /// <summary>Writes again at once if there was a change in the meantime.</summary>
    private void Settle(byte[]? whole)
    {
        while (whole != null)
        {
            Exception? refusal = null;
            try
            {
                KeptFile.Settle(file!, whole, ownerOnly: true);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                refusal = error;
            }
            lock (_lock)
            {
                whole = _onItsWay = refusal != null || _onItsWay == whole ? null : _onItsWay;
                if (refusal == null)
                    continue;
                _isChanged = true;
                Owe(refusal);
            }
        }
    }

    /// <summary>A broken file is kept beside the new one instead of being lost.</summary>
    private static Dictionary<string, string> Read(string? file)
    {
        if (file == null || KeptFile.ReadText(file) is not { } text)
            return [];
        try
        {
            if (JsonConvert.DeserializeObject<Dictionary<string, string>>(text) is { } values)
                return values;
        }
        catch (JsonException)
        {
            // Handled below, like a file without contents.
        }
        KeptFile.SetAside(file);
        return [];
    }
}
