using SDL;
using static SDL.SDL3;

namespace Hollowmarch.Engine;

/// <summary>Turns what the window hears into the engine's input: the mouse is a finger while its left button is down.</summary>
internal sealed unsafe class DesktopInput(SDL_Window* window)
{
    private const int MouseFinger = 0;

    private bool readingText;

    /// <summary>The button is up, and SDL has not heard of it.</summary>
    private bool isReleaseMissed;

    public void Refresh()
    {
        NoticeMissedPress();
        ReadText();
    }

    /// <summary>Tells the system whether letters are wanted; some open a keyboard or a list of characters then.</summary>
    private void ReadText()
    {
        if (readingText == Input.ReadsText)
            return;
        readingText = Input.ReadsText;
        if (readingText)
            SDL_StartTextInput(window);
        else
            SDL_StopTextInput(window);
    }

    public void Handle(in SDL_Event input)
    {
        switch (input.Type)
        {
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                var place = FromWindow(input.motion.x, input.motion.y);
                Input.Post(InputEvent.Hover(place));
                Input.Post(InputEvent.Move(MouseFinger, place));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN when input.button.button == SDL_BUTTON_LEFT:
                Input.Post(InputEvent.Touch(MouseFinger, FromWindow(input.button.x, input.button.y)));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when input.button.button == SDL_BUTTON_LEFT:
                Input.Post(InputEvent.Release(MouseFinger, FromWindow(input.button.x, input.button.y)));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                // The window may have taken another size, or come under the mouse, since the mouse moved last.
                Input.Post(InputEvent.Hover(FromWindow(input.wheel.mouse_x, input.wheel.mouse_y)));
                Input.Post(InputEvent.Wheel(input.wheel.y));
                break;
            case SDL_EventType.SDL_EVENT_PINCH_UPDATE when input.pinch.scale > 0:
                // Spreading two fingers on a touch pad to twice their distance does as much as eight notches.
                Input.Post(InputEvent.Wheel(8 * MathF.Log2(input.pinch.scale)));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_DOWN or SDL_EventType.SDL_EVENT_FINGER_MOTION
                or SDL_EventType.SDL_EVENT_FINGER_UP or SDL_EventType.SDL_EVENT_FINGER_CANCELED:
                HandleTouch(input.Type, input.tfinger);
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN when KeyOf(input.key.key) is not Key.None and var key:
                Input.Post(InputEvent.KeyDown(key));
                break;
            case SDL_EventType.SDL_EVENT_KEY_UP when KeyOf(input.key.key) is not Key.None and var key:
                Input.Post(InputEvent.KeyUp(key));
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                Input.Post(InputEvent.Typed(input.text.GetText() ?? ""));
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                Input.Post(InputEvent.Lost);
                break;
        }
    }

    /// <summary>
    /// When a window of X11 is minimised under a pressed button, SDL never hears that the button came up. It takes the next press
    /// for the same one and says nothing.
    /// </summary>
    private void NoticeMissedPress()
    {
        float x, y;
        var isBelievedDown = (SDL_GetMouseState(&x, &y) & SDL_MouseButtonFlags.SDL_BUTTON_LMASK) != 0;
        var isDown = isBelievedDown && (SDL_GetGlobalMouseState(null, null) & SDL_MouseButtonFlags.SDL_BUTTON_LMASK) != 0;
        if (isDown && isReleaseMissed && SDL_GetMouseFocus() == window)
            Input.Post(InputEvent.Touch(MouseFinger, FromWindow(x, y)));
        isReleaseMissed = isBelievedDown && !isDown;
    }

    private static void HandleTouch(SDL_EventType type, in SDL_TouchFingerEvent touch)
    {
        // Touch pads report fingers too, but those point nowhere on the screen.
        if (SDL_GetTouchDeviceType(touch.touchID) != SDL_TouchDeviceType.SDL_TOUCH_DEVICE_DIRECT)
            return;
        var finger = MouseFinger + 1 + ((int)touch.fingerID & 0xFFFFFF);
        var place = new Vector2(touch.x * Screen.Width, (1 - touch.y) * Screen.Height);
        Input.Post(type switch
        {
            SDL_EventType.SDL_EVENT_FINGER_DOWN => InputEvent.Touch(finger, place),
            SDL_EventType.SDL_EVENT_FINGER_MOTION => InputEvent.Move(finger, place),
            SDL_EventType.SDL_EVENT_FINGER_CANCELED => InputEvent.Cancel(finger, place),
            _ => InputEvent.Release(finger, place),
        });
    }

    private Vector2 FromWindow(float x, float y)
    {
        var scale = SDL_GetWindowPixelDensity(window) / Screen.PixelsPerUnit;
        return new Vector2(x * scale, Screen.Height - y * scale);
    }

    private static Key KeyOf(SDL_Keycode code) => code switch
    {
        >= SDL_Keycode.SDLK_A and <= SDL_Keycode.SDLK_Z => Key.A + (int)(code - SDL_Keycode.SDLK_A),
        >= SDL_Keycode.SDLK_0 and <= SDL_Keycode.SDLK_9 => Key.Digit0 + (int)(code - SDL_Keycode.SDLK_0),
        >= SDL_Keycode.SDLK_F1 and <= SDL_Keycode.SDLK_F12 => Key.F1 + (int)(code - SDL_Keycode.SDLK_F1),
        SDL_Keycode.SDLK_ESCAPE => Key.Escape,
        SDL_Keycode.SDLK_RETURN or SDL_Keycode.SDLK_KP_ENTER => Key.Enter,
        SDL_Keycode.SDLK_TAB => Key.Tab,
        SDL_Keycode.SDLK_SPACE => Key.Space,
        SDL_Keycode.SDLK_BACKSPACE => Key.Backspace,
        SDL_Keycode.SDLK_DELETE => Key.Delete,
        SDL_Keycode.SDLK_GRAVE => Key.BackQuote,
        SDL_Keycode.SDLK_MINUS => Key.Minus,
        SDL_Keycode.SDLK_EQUALS => Key.Equals,
        SDL_Keycode.SDLK_LEFT => Key.Left,
        SDL_Keycode.SDLK_RIGHT => Key.Right,
        SDL_Keycode.SDLK_UP => Key.Up,
        SDL_Keycode.SDLK_DOWN => Key.Down,
        SDL_Keycode.SDLK_HOME => Key.Home,
        SDL_Keycode.SDLK_END => Key.End,
        SDL_Keycode.SDLK_PAGEUP => Key.PageUp,
        SDL_Keycode.SDLK_PAGEDOWN => Key.PageDown,
        SDL_Keycode.SDLK_LSHIFT or SDL_Keycode.SDLK_RSHIFT => Key.Shift,
        SDL_Keycode.SDLK_LCTRL or SDL_Keycode.SDLK_RCTRL => Key.Control,
        SDL_Keycode.SDLK_LALT or SDL_Keycode.SDLK_RALT => Key.Alt,
        SDL_Keycode.SDLK_LGUI or SDL_Keycode.SDLK_RGUI => Key.Command,
        _ => Key.None,
    };
}
