using SDL;
using static SDL.SDL3;

namespace Hollowmarch.Engine;

/// <summary>The first gyroscope that the system knows.</summary>
internal sealed unsafe class DesktopGyroscope : Gyroscope
{
    private SDL_SensorID? found;
    private bool searched;
    private SDL_Sensor* sensor;

    public override bool IsSupported
    {
        get
        {
            if (!searched)
                found = Find();
            searched = true;
            return found != null;
        }
    }

    public override bool IsOn
    {
        get => sensor != null;
        set
        {
            if (value == IsOn || !IsSupported)
                return;
            if (value)
            {
                sensor = SDL_OpenSensor(found!.Value);
                return;
            }
            SDL_CloseSensor(sensor);
            sensor = null;
        }
    }

    public override Vector2 RotationRate
    {
        get
        {
            var rates = stackalloc float[3];
            return sensor != null && SDL_GetSensorData(sensor, rates, 3) ? new Vector2(rates[0], rates[1]) * (180 / MathF.PI) : Vector2.Zero;
        }
    }

    private static SDL_SensorID? Find()
    {
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_SENSOR))
            return null;
        using var sensors = SDL_GetSensors();
        for (var i = 0; i < (sensors?.Count ?? 0); i++)
        {
            if (SDL_GetSensorTypeForID(sensors![i]) == SDL_SensorType.SDL_SENSOR_GYRO)
                return sensors[i];
        }
        return null;
    }
}
