namespace Quillfen.Nelvora.Common.Common;

/// <summary>One value that views follow.</summary>
public sealed class BindableProperty<T>
{
    private T _value = default!;

    /// <summary>Raised on every set, even if the value stays the same.</summary>
    public event Action<T>? ValueChanged;

    /// <summary>Raised only if the value has changed.</summary>
    public event Action<T>? OnValueChanged;

    public T Value
    {
        get => _value;
        set
        {
            var isSame = EqualityComparer<T>.Default.Equals(_value, value);
            _value = value;
            ValueChanged?.Invoke(value);
            if (!isSame)
                OnValueChanged?.Invoke(value);
        }
    }
}
