import type { MenuCourse, WebshopSettings } from '../../store/models/webshop-settings';

/** The courses that a guest at a table can choose from: those numbered 1 to 3. */
export function offeredCourses(settings: WebshopSettings | undefined): MenuCourse[] {
  return ((settings?.use_menu_course && settings.menu_courses) || [])
    .filter(({ sortnumber }) => sortnumber > 0 && sortnumber < 4)
    .sort((a, b) => a.sortnumber - b.sortnumber)
    .slice(0, 3);
}
