namespace Brambello.Engine.Platform;

/// <summary>Facts about the machine; sizes are in bytes.</summary>
public interface IDevice
{
    /// <summary>Names this installation to the server and its folder of saves. It never changes.</summary>
    string Id { get; }

    /// <summary>Null where there is none or the player does not allow it.</summary>
    string? AdvertisingId { get; }

    long DiskSize { get; }

    long DiskFree { get; }

    long Memory { get; }

    long ReservedMemory { get; }

    long FreeReservedMemory { get; }

    string GraphicsName { get; }

    long GraphicsMemory { get; }

    /// <summary>Whether it is too weak for the full graphics.</summary>
    bool IsLowSpecification { get; }
}
