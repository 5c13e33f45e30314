/** A plain town by the water with a pin in its middle; every location gets streets of its own. */
export function drawMap(id: number, width: number, height: number): string {
  // From -25 to 24 degrees for ids from 0 up: 102 gives 3774 % 50 = 24, so -1.
  const turn = ((id * 37) % 50) - 25;
  // One of five spacings from 62 to 114. For id 102, index 0 gives 714 % 5 = 4, so 62 + 4 * 13 =
  // 114.
  const gap = (index: number) => 62 + ((id * (index + 7)) % 5) * 13;
  const streets = Array.from({ length: 23 }, (_, index) => {
    // Index 11 gives 0, so one street each way runs through the middle, where the pin stands.
    const at = (index - 11) * gap(index % 3);
    // One street in four is broad, and the id decides which.
    const weight = index % 4 === id % 4 ? 15 : 7;
    return (
      `<path d="M-900 ${at}H900" stroke-width="${weight}"/>` +
      `<path d="M${at * 1.3} -900V900" stroke-width="${weight}"/>`
    );
  });
  // Odd ids have the green area on the right, others on the left, before the rotation.
  const side = id % 2 ? 1 : -1;
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="${-width / 2} ${-height / 2} ${width} ${height}">
    <path d="M-999 -999H999V999H-999Z" fill="#ece7da"/>
    <g transform="rotate(${turn})">
      <path d="M${side * 95} -170h${side * 190}v150h${side * -190}z" fill="#cfe0a9"/>
      <g stroke="#fff">${streets.join('')}</g>
      <path d="M-900 160C-500 90 -300 210 0 150S500 120 900 190V900H-900Z" fill="#b5d9df"/>
    </g>
    <ellipse rx="16" ry="6" fill="#26330f" opacity=".3"/>
    <path d="M0 0C-10 -22 -30 -34 -30 -58a30 30 0 0 1 60 0C30 -34 10 -22 0 0Z" fill="#c23c17"/>
    <circle cy="-58" r="12" fill="#fff"/>
  </svg>`;
}
