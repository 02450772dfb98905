using System.Numerics;
using SkiaSharp;
using Velmor.Art;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Fight.Scenery;
using Velmor.Model;
using Velmor.Rules.Fight;
using Velmor.Rules.LaneFight.View;
using Zurazar;

namespace Velmor.Fight;

/// <summary>Shows on the field what happens in the fight: units, shots, spells, gates.</summary>
public sealed class FightDisplay : Component
{
    /// <summary>Weapons that reach no further strike without a shot to see.</summary>
    private const float LongestBlade = 2.6f;
    private const float GateHeight = 1.6f;

    /// <summary>From the middle of a figure to where its weapon ends.</summary>
    private const float MuzzleDistance = 0.7f;

    /// <summary>From so many units on, badges and numbers shrink, or they would hide the faces.</summary>
    private const int Crowd = 10;

    /// <summary>The field is full.</summary>
    private const int Throng = 28;

    private readonly Dictionary<int, phUnitVisual> _units = [];
    private readonly List<(int Unit, HitNumber Number)> _numbers = [];
    private readonly FlagPosition[] _flags = new FlagPosition[2];
    private readonly FightSounds _sounds = new();
    private readonly Overlay _marks;
    private readonly PvPCameraDragControll _view;
    private IFight _fight = null!;
    private int _gateHits;

    /// <param name="marks">Where bars and numbers stand, below the rest of the interface.</param>
    public FightDisplay(PvPCameraDragControll view, Overlay marks) => (_view, _marks) = (view, marks);

    public FightField Field { get; private set; } = null!;

    /// <summary>By spawn id; those who fell a moment ago are gone.</summary>
    public IReadOnlyDictionary<int, phUnitVisual> Units => _units;

    /// <summary>After the camera has moved.</summary>
    public override int Order => 10;

    public void Show(IFight shown)
    {
        _fight = shown;
        (Field, var ground) = FightField.Take(_fight.Arena, _fight.OwnSide);
        Node.AddChild(ground);
        foreach (int side in new[] { 0, 1 })
        {
            var gate = _fight.Arena.Gate(side);
            _flags[side] = new(isOwn: side == _fight.OwnSide);
            var foot = Field.ToScene(gate.At + new Vector2(side == 0 ? 0.6f : -0.6f, -gate.Width / 2 - 0.3f));
            Node.AddChild(new Node($"Flag{side + 1}") { Position = foot, Components = { _flags[side] } });
        }
        _view.SetLimits(_fight.Arena);
        _view.Camera.Background = Field.Background;
        Node.Add(new ElbowRoom(_units));
        _fight.Happened += Tell;
        PrepareFigures(_fight);
    }

    /// <summary>Where something in the scene shows, in units of the interface.</summary>
    public SKPoint ToInterface(Vector3 place)
    {
        var pixel = _view.Camera.WorldToScreen(place);
        return UiRoot.ToUnits(pixel.X, pixel.Y);
    }

    /// <summary>From 0 on an open field to 1 in a throng.</summary>
    private float Crowding => Math.Clamp((float)(_units.Count - Crowd) / (Throng - Crowd), 0, 1);

    public Vector3 GateMiddle(int side) => Field.ToScene(_fight.Arena.Gate(side).At) + new Vector3(0, GateHeight, 0);

    protected override void OnLateFrame()
    {
        if (_fight is null)
            return;
        float badge = MathF.Round(LookAtHpSprite.LargestBadge - 5 * Crowding);
        foreach (var unit in _units.Values)
        {
            if (unit.hpBar is not { } bar || !unit.isAlive)
                continue;
            // Under smoke it would give away whom nobody can point at.
            bar.Active = unit.Unit.IsReady && _fight.IsSeen(unit.Unit);
            bar.Badge = badge;
            bar.Pin = ToInterface(unit.Head);
        }
        _numbers.RemoveAll(static shown => !shown.Number.Exists());
        foreach (var (id, number) in _numbers)
        {
            if (_units.TryGetValue(id, out var unit))
                number.Pin = NumberPlace(unit);
        }
    }

    private void Tell(in FightEvent happened)
    {
        switch (happened.Kind)
        {
            case FightEventKind.UnitSpawned:
                if (_fight.Find(happened.Unit) is { } spawned)
                {
                    Add(spawned);
                    if (IsHeardAtOnce(spawned))
                        _sounds.Play("unit_spawn_audio");
                }
                break;
            case FightEventKind.UnitReady when _units.TryGetValue(happened.Unit, out var ready):
                Node.AddChild(Effects.Puff(Field.ToScene(new(ready.Unit.Position.X, ready.Unit.Position.Z))));
                if (SoundOfArrival(ready.Unit) is { } arrival)
                    _sounds.Play(arrival);
                break;
            case FightEventKind.AttackStarted or FightEventKind.BombDropped:
                Attack(happened);
                break;
            case FightEventKind.UnitHit when _units.TryGetValue(happened.Unit, out var unit):
                Hit(unit, happened);
                break;
            case FightEventKind.ShieldChanged when _units.TryGetValue(happened.Unit, out var unit):
                if (unit.hpBar is { } bar)
                    bar.shieldPercentage = happened.Fraction;
                break;
            case FightEventKind.ChargePulse:
                _sounds.Play("sonar_pulse");
                break;
            case FightEventKind.UnitDied when _units.Remove(happened.Unit, out var unit):
                unit.Die(happened.Flag);
                if (!happened.Flag)
                    _sounds.Play("unit_dies");
                break;
            case FightEventKind.EffectShown when _units.TryGetValue(happened.Unit, out var unit):
                unit.ShowEffect(happened.Id);
                break;
            case FightEventKind.EffectHidden when _units.TryGetValue(happened.Unit, out var unit):
                unit.HideEffect(happened.Id);
                break;
            case FightEventKind.SpellCast:
                CastSpell(happened);
                break;
            case FightEventKind.GateHit:
                HitGate(happened);
                break;
            case FightEventKind.Ended:
                End(_fight.Ending!);
                break;
        }
    }

    /// <summary>
    /// In Commander's battles both sides are heard coming, once a card: cookies, who are many, when they are sent out, others
    /// when they arrive. What a machine lets out goes unheard.
    /// </summary>
    private bool IsHeardAtOnce(IFightUnit unit) =>
        _fight is ToldFight ? unit.Stats.Kind == (int)CardTypeE.CookieSquadBody : unit.Side == _fight.OwnSide;

    private string? SoundOfArrival(IFightUnit unit) => _fight is not ToldFight ? "pvp_unitcreated"
        : IsHeardAtOnce(unit) || unit.Stats.Kind == (int)CardTypeE.TomatoTank ? null : "unit_spawn_audio";

    /// <summary>Builds the figures of both sides beforehand, so that nobody's arrival holds up a frame.</summary>
    private static void PrepareFigures(IFight fight)
    {
        var looks = fight.ExpectedKinds(fight.OwnSide).Select(kind => (Kind: kind, Look: Look.Default))
            .Concat(fight.ExpectedKinds(1 - fight.OwnSide).Select(kind => (Kind: kind, Look: Look.Enemy)))
            .ToList();
        Task.Run(() => Parallel.ForEach(looks, figure => ModelCatalogue.Get(figure.Kind, figure.Look)));
    }

    private void Add(IFightUnit unit)
    {
        bool isOwn = unit.Side == _fight.OwnSide;
        LookAtHpSprite? bar = null;
        if (!unit.Stats.IsKamikaze)
        {
            bool charges = isOwn && unit.Stats.Special is UnitSpecial.Spawner or UnitSpecial.Bomber;
            float width = Math.Clamp(26 + MathF.Sqrt(unit.Stats.MaxHp) * 0.6f, 30, 62);
            bar = new(unit.Stats.Level, SideColors.Of(isOwn), width, charges) { Active = false, Pin = default(SKPoint) };
            _marks.Add(bar);
        }
        var visual = new phUnitVisual(unit, _fight, Field, bar);
        _units[unit.SpawnId] = visual;
        Node.AddChild(new Node($"Unit {unit.SpawnId}") { Components = { visual } });
    }

    private void Attack(in FightEvent happened)
    {
        if (!_units.TryGetValue(happened.Unit, out var attacker))
            return;
        var shot = happened.Shot;
        attacker.Attack(shot.IsClose);
        var stats = attacker.Unit.Stats;
        bool isBomb = happened.Kind == FightEventKind.BombDropped;
        bool isHeavy = shot.Area > 0 || isBomb;
        if (!isBomb && (shot.IsClose || stats.Attack.Range <= LongestBlade))
        {
            int struck = shot.Target;
            InvokeLater("Strike", () =>
            {
                _sounds.Play(isHeavy ? "hit_blunt" : "hit_blade", 0.8f);
                if (_units.TryGetValue(struck, out var seen))
                    Node.AddChild(Effects.Hit(Vector3.Lerp(seen.Middle, attacker.Middle, 0.3f)));
            }, shot.FlightTime);
            return;
        }
        _sounds.Play(isHeavy ? "shot_heavy" : "shot_light", 0.8f);
        var last = shot.AtGate ? GateMiddle(1 - shot.Side) : Field.ToScene(new(shot.Aim.X, shot.Aim.Z)) + new Vector3(0, shot.Aim.Y + 0.5f, 0);
        if (isBomb && _fight is ToldFight)
        {
            CallPlane(shot, attacker.IsOwn);
            return;
        }
        if (isHeavy)
            InvokeLater("Blast", Blast, shot.FlightTime);
        int target = shot.Target;
        bool follows = !shot.Ballistic && !shot.AtGate && !isBomb;
        if (!isBomb)
            Node.AddChild(Effects.Shot(Vector3.Lerp(attacker.Muzzle, last, MathF.Min(0.5f, MuzzleDistance / Vector3.Distance(attacker.Muzzle, last))),
                ModelCatalogue.ShotColour(attacker.unitId)));
        Node.AddChild(new Node("Shot")
        {
            Components =
            {
                new phProjectileGraphic
                {
                    From = attacker.Muzzle,
                    Target = () => follows && _units.TryGetValue(target, out var seen) ? last = seen.Middle : last,
                    FlightTime = shot.FlightTime,
                    Colour = ModelCatalogue.ShotColour(attacker.unitId),
                    Size = isHeavy ? 0.26f : 0.13f,
                    Arc = shot.Ballistic && !shot.FromAir ? 0.5f + Vector3.Distance(attacker.Middle, last) * 0.16f : 0,
                    Blast = shot.Area,
                },
            },
        });
    }

    /// <summary>In Commander's battles a bomb is not dropped by whoever calls for it.</summary>
    private void CallPlane(in Shot shot, bool isOwn) => Node.AddChild(new Node("Air strike")
    {
        Components =
        {
            new AirStrike(_fight)
            {
                Target = Field.ToScene(new(shot.Aim.X, shot.Aim.Z)),
                Range = shot.Area,
                Ahead = shot.Side == 0 ? 1 : -1,
                Team = (isOwn ? Look.Default : Look.Enemy).Team,
                Landed = Blast,
            },
        },
    });

    private void Blast() => _sounds.Play("explode_small", apart: 0.5);

    private void Hit(phUnitVisual unit, in FightEvent happened)
    {
        unit.SetHp(happened.Fraction, happened.Amount);
        if (happened.Amount < 0)
            _sounds.Play("heal", 0.5f);
        if (happened.Amount > 0)
        {
            var color = unit.IsOwn ? Theme.Rgb(0xFF8A7A) : Theme.Rgb(0xFFF3C8);
            var number = new HitNumber(happened.Amount, color, 17 - 5 * Crowding, unit.Hits, toRight: unit.playerId == 0) { Pin = NumberPlace(unit) };
            _numbers.Add((unit.spawnedId, number));
            _marks.Add(number);
        }
    }

    private void HitGate(in FightEvent happened)
    {
        if (_fight.Type == FightTypeEnum.Arena)
            _flags[happened.Side].SetFlagPosition(happened.Fraction);
        _sounds.Play(happened.Side == _fight.OwnSide ? "own_gate_hit" : "gate_hit", rest: 1.5);
        _view.Shake(MathF.Min(0.16f, 0.03f + happened.Amount * 0.0012f));
        var middle = GateMiddle(happened.Side);
        Node.AddChild(Effects.Hit(middle + new Vector3(happened.Side == 0 ? 0.7f : -0.7f, 0, 0.4f)));
        _marks.Add(new HitNumber(happened.Amount, Theme.Gold, 20, _gateHits++, toRight: happened.Side == 0, spread: 2.6f)
        {
            Lasts = 2,
            Pin = ToInterface(middle + new Vector3(0, 1.2f, 0)),
        });
    }

    private void CastSpell(in FightEvent happened)
    {
        var spell = Vars.MetaSpellsD.GetValueOrDefault(happened.Id);
        _sounds.Play(spell?.friend == true ? "spell_good" : "spell_bad");
        if (happened.Id is (int)SpellTypeE.SpeedUp or (int)SpellTypeE.AttackSpeed)
            _sounds.Play("rush", 0.6f);
        _view.Shake(0.06f);
        Node.AddChild(new Node("Spell")
        {
            Position = Field.ToScene(new(happened.Point.X, happened.Point.Z)) + new Vector3(0, 0.05f, 0),
            Components = { new SpellCloud(happened.Id, spell?.area ?? 1, happened.Amount) },
        });
    }

    /// <summary>A gate blows up.</summary>
    public void ExplodeDoor(int side)
    {
        Field.Gates[side].Broken = true;
        _sounds.Play("baseexplode");
        Node.AddChild(Effects.Explosion(GateMiddle(side) + new Vector3(0, -0.8f, 0.6f), 1.5f));
    }

    private void End(FightEnding ending)
    {
        if (ending.Result == FightResult.DRAW)
            return;
        int loser = ending.Result == FightResult.WON ? 1 - _fight.OwnSide : _fight.OwnSide;
        Field.Gates[loser].Broken = true;
        var door = GateMiddle(loser);
        _view.CloseUp(door.X);
        _view.Shake(0.4f);
        for (int i = 0; i < 5; i++)
            Node.AddChild(Effects.Puff(door + new Vector3(loser == 0 ? 0.8f : -0.8f, -1.2f + i % 3 * 0.5f, i * 0.5f - 1)));
        // Arenas are built to be fought in; everywhere else something blows up.
        if (_fight.Type != FightTypeEnum.Arena)
            ExplodeDoor(loser);
    }

    private SKPoint NumberPlace(phUnitVisual unit)
    {
        var head = ToInterface(unit.Head);
        return new(head.X + (unit.playerId == 0 ? -14 : 14), head.Y - 16);
    }
}
