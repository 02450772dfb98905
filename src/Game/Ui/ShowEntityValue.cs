using System.Globalization;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;

namespace Velmor.Ui;

/// <summary>Has the label that it sits on show how much the player holds of something.</summary>
public sealed class ShowEntityValue : Component
{
    public int id { get; set; }

    protected override void OnFrame()
    {
        if (Node is Label label)
            label.Text = PlayerData.GetValueForID(id).ToString(CultureInfo.InvariantCulture);
    }
}
