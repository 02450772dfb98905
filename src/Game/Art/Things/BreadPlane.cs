using System.Numerics;
using Velmor.Engine.Models;
using static Velmor.Art.Palette;

namespace Velmor.Art;

/// <summary>A baguette with wings of cloth. Its bow points to +x, its middle is at y = 0.</summary>
public static class BreadPlane
{
    /// <param name="cloth">Wings and tail show whose it is.</param>
    public static void Baguette(this MeshBuilder m, Rgb cloth)
    {
        m.Ball(0, 0, 0, 1.7f, 0.46f, 0.5f, 0xD98E3C, 2);
        for (int cut = -2; cut <= 2; cut++)
        {
            if (cut != 1)
                m.Box(cut * 0.5f, 0.3f, 0, 0.16f, 0.16f, 0.62f, 0xF8DDA4, 0.05f, turn: 0.5f);
        }
        m.Box(0.45f, 0.08f, 0, 0.95f, 0.11f, 4.3f, cloth, 0.05f);
        m.Box(0.45f, 0.17f, 0, 0.2f, 0.04f, 4.2f, White);
        m.Box(-1.45f, 0.08f, 0, 0.55f, 0.1f, 1.6f, cloth, 0.04f);
        m.Box(-1.5f, 0.1f, 0, 0.5f, 0.75f, 0.1f, cloth, 0.04f);
        m.Ball(1.7f, 0, 0, 0.2f, 0.2f, 0.2f, Iron);
        var propeller = new MeshBuilder();
        propeller.Box(0, -0.75f, 0, 0.05f, 1.5f, 0.17f, Steel, 0.02f);
        m.Attach(1.86f, 0, 0, new TurningPart(propeller.Build(), Vector3.UnitX, 900));
    }
}
