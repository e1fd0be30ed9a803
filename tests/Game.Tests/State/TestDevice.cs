using Brambello.Engine.Platform;

namespace Brambello.Game.Tests.State;

public sealed class TestDevice : IDevice
{
    public string Id => "device";
    public string? AdvertisingId => null;
    public long DiskSize => 0;
    public long DiskFree { get; init; } = 1L << 40;
    public long Memory => 0;
    public long ReservedMemory => 0;
    public long FreeReservedMemory => 0;
    public string GraphicsName => "";
    public long GraphicsMemory => 0;
    public bool IsLowSpecification => false;
}
