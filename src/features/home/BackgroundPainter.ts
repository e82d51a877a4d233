// The moving ground behind the countdown: a spreading disc, particles that bounce off the edges, rays and waves.

const TURN = 2 * Math.PI;
const GREEN = '0 152 58';
const between = (low: number, high: number) => low + Math.random() * (high - low);
/** Slow at both ends. */
const eased = (share: number) => (1 - Math.cos(share * Math.PI)) / 2;

interface Particle {
  x: number;
  y: number;
  /** Pixels, and radians, from one drawn frame to the next. */
  dx: number;
  dy: number;
  spin: number;
  angle: number;
  size: number;
}

/** One frame on; at an edge the particle turns back. */
export function update(particle: Particle, width: number, height: number): void {
  particle.x += particle.dx;
  particle.y += particle.dy;
  particle.angle += particle.spin;
  if (particle.x < 0 || particle.x > width) particle.dx = -particle.dx;
  if (particle.y < 0 || particle.y > height) particle.dy = -particle.dy;
}

export class BackgroundPainter {
  private readonly pen: CanvasRenderingContext2D;
  private readonly width: number;
  private readonly height: number;
  /** A pixel of the design on this screen. */
  private readonly unit: number;
  private readonly particles: Particle[];

  constructor(pen: CanvasRenderingContext2D, width: number, height: number) {
    this.pen = pen;
    this.width = width;
    this.height = height;
    this.unit = width / 411.4;
    this.particles = Array.from({ length: 150 }, () => ({
      x: between(0, width),
      y: between(0, height),
      dx: between(-2, 2),
      dy: between(-2, 2),
      spin: between(-0.05, 0.05),
      angle: between(0, TURN),
      size: between(3, 8) * this.unit,
    }));
  }

  paint(share: number): void {
    this.pen.clearRect(0, 0, this.width, this.height);
    this.paintDisc(1 - (1 - share) ** 2);
    this.paintParticles();
    this.paintLines(eased(share) * TURN, 0.5 + eased(share) / 2);
  }

  private paintDisc(spread: number): void {
    const { pen, width, height } = this;
    pen.fillStyle = `rgb(${GREEN} / ${1 - spread})`;
    pen.beginPath();
    pen.arc(width / 2, height / 2, 0.8 * width * spread, 0, TURN);
    pen.fill();
  }

  private paintParticles(): void {
    const { pen, width, height } = this;
    pen.fillStyle = `rgb(${GREEN} / 30%)`;
    pen.beginPath();
    for (const particle of this.particles) {
      update(particle, width, height);
      const { x, y, angle, size } = particle;
      const [along, across] = [size * Math.cos(angle), size * Math.sin(angle)];
      pen.moveTo(x + along, y + across);
      pen.lineTo(x - across, y + along);
      pen.lineTo(x - along, y - across);
      pen.lineTo(x + across, y - along);
    }
    pen.fill();
  }

  private paintLines(turned: number, glow: number): void {
    const { pen, width, height, unit } = this;
    const [x, y, length] = [width / 2, height / 2, 0.4 * Math.min(width, height)];
    pen.strokeStyle = `rgb(${GREEN} / ${glow * 0.3})`;
    pen.lineWidth = 2 * unit;
    pen.beginPath();
    for (let ray = 0; ray < 12; ray++) {
      const angle = turned + (ray * TURN) / 12;
      pen.moveTo(x, y);
      pen.lineTo(x + length * Math.cos(angle), y + length * Math.sin(angle));
    }
    for (let wave = 0; wave < 3; wave++) {
      for (let at = 0; at <= width; at += 3) {
        const height = (20 + 10 * wave) * unit * Math.sin((0.02 + 0.01 * wave) * at + wave * (TURN / 4) + turned);
        pen[at ? 'lineTo' : 'moveTo'](at, y + height);
      }
    }
    pen.stroke();
  }
}
