namespace Velmor.Engine.Ui;

/// <summary>Where something sits in the room it is given. Start and end follow the reading direction.</summary>
public enum Align
{
    Start,
    Center,
    End,
    Stretch,
}
